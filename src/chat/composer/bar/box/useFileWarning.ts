import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { attachmentRecord, type ChatDoc } from '~/chat/engine/ChatAttachment';

function failedFile({ error, file, files = [] }: ChatDoc) {
  const failed = files.find((entry) => 'error' in entry && entry.error);
  return error && file ? attachmentRecord(failed ?? file) : null;
}

/** What is wrong with the question's files, until the user closes the line or the file goes. */
export function useFileWarning(chatDoc: ChatDoc | undefined) {
  const { t } = useTranslation();
  const [isClosed, setClosed] = useState(false);
  const file = chatDoc ? failedFile(chatDoc) : null;
  if (isClosed && !file) setClosed(false);
  return {
    fileWarning: file && !isClosed ? file.msg || file.errorMessage || t('composer.fileFailed') : '',
    closeFileWarning: () => setClosed(true),
  };
}
