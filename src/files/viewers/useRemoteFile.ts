import { useCallback } from 'react';
import { fileNameFromUrl } from '~/app/base/records/dataHelpers';
import { primaryFileUrl } from '~/app/base/records/fileKinds';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { toAbsoluteUrl } from '~/app/net/projectFileUrl';
import { fileAddress } from '~/app/net/readFile';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';

/** What all viewers of remote files are given. */
export interface RemoteViewerProps {
  /** As the agent wrote it: a web address, a path of our services, or one in the conversation's project. */
  url?: string;
  title?: string;
  /** The conversation whose project holds the file. */
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
  showToolbar?: boolean;
  /** Offers to download and to share. */
  showFileActions?: boolean;
}

/** Where a viewer's file lies, what it is called, and the two ways to see it elsewhere. */
export function useRemoteFile(
  { url = '', title, itemContextId, _questionInfo }: RemoteViewerProps,
  fallbackName: string,
) {
  const contextId = itemContextId || _questionInfo?.itemContextId || '';
  const address = url && toAbsoluteUrl(fileAddress(primaryFileUrl(url), contextId));
  const name = title || fileNameFromUrl(address, fallbackName);
  return {
    contextId,
    address,
    name,
    open: () => void safeOpen(address),
    download: useCallback(() => {
      downloadWithNotice(address, name);
    }, [address, name]),
  };
}
