import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  attachmentRecord,
  type AttachmentRecord,
  type ChatDoc,
} from '~/chat/engine/conversation/ChatAttachment';

/** The last one, as the others were told of before. */
function failedFile({ error, file, files = [] }: ChatDoc): AttachmentRecord | undefined {
  if (!error || !file) return undefined;
  return attachmentRecord(files.filter((entry) => 'error' in entry && entry.error).pop() ?? file);
}

/** What is wrong with the question's files, until the user closes the line or the file goes. */
export function useFileWarning(chatDoc: ChatDoc | undefined) {
  const { t } = useTranslation();
  const [closed, setClosed] = useState<AttachmentRecord>();
  const file = chatDoc && failedFile(chatDoc);
  return {
    fileWarning: file && file !== closed ? file.msg || file.errorMessage || t('composer.fileFailed') : '',
    closeFileWarning: () => setClosed(file),
  };
}
