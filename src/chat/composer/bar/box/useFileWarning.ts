import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ChatDoc } from '~/chat/engine/ChatAttachment';

/** What is wrong with the question's file, until the user closes the line or the file goes. */
export function useFileWarning(chatDoc: ChatDoc | undefined) {
  const { t } = useTranslation();
  const [isClosed, setClosed] = useState(false);
  const file = chatDoc?.error ? chatDoc.file : null;
  if (isClosed && !file) setClosed(false);
  return {
    fileWarning: file && !isClosed ? file.msg || t('composer.fileFailed') : '',
    closeFileWarning: () => setClosed(true),
  };
}
