import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { type AccountChange, watchAccount } from '~/app/net/accountScope';
import { FileReadError, readFile } from '~/app/net/readFile';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { Button } from '~/ui/controls/Button';
import { useModal } from '~/ui/layer/useModal';
import { useLoad, WHOLE_FILE } from '~/ui/load/useLoad';
import { FilePreviewDialog } from './FilePreviewDialog';
import { LibraryFailure } from './LibraryFailure';
import { resolveAttachmentStreamPath } from './resolveAttachmentStreamPath';
import './UserAttachmentPreview.css';

/** How long another user may see it at most. */
const OWNER_CHECK_MS = 250;

/**
 * A file is shown to whoever opened it, in the conversation and the session where they did. Only the reading itself
 * may bring a new session: it goes on under that one.
 */
function useClosesWithItsScope(isReading: boolean, onClose: () => void): void {
  const close = useEffectEvent(onClose);
  const follow = useEffectEvent((change: AccountChange) => {
    if (change === 'user' || (change === 'session' && !isReading)) onClose();
  });
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const [opened] = useState(contextId);

  useEffect(() => {
    if (contextId !== opened) close();
  }, [contextId, opened]);

  useEffect(() => {
    const leave = () => close();
    const unwatch = watchAccount((change) => follow(change), { everyMs: OWNER_CHECK_MS });
    window.addEventListener('hashchange', leave);
    return () => {
      unwatch();
      window.removeEventListener('hashchange', leave);
    };
  }, []);
}

function Waiting({ error, onRetry, onClose }: { error?: unknown; onRetry: () => void; onClose: () => void }) {
  const { t } = useTranslation();
  const modal = useModal({ label: '附件预览', onClose });
  // Of a shared conversation strangers read the questions, not their files.
  const isPrivate = error instanceof FileReadError && [401, 403].includes(error.status);
  return (
    <section {...modal} className="user-attachment-preview__wait">
      {error ? (
        <LibraryFailure
          error={isPrivate ? new Error(t('NoPermission')) : error}
          onRetry={isPrivate ? undefined : onRetry}
          onClose={onClose}
        />
      ) : (
        <>
          <p role="status">正在读取附件…</p>
          <Button onClick={onClose}>关闭预览</Button>
        </>
      )}
    </section>
  );
}

interface UserAttachmentPreviewProps {
  info: AttachmentRecord & { displayName?: string };
  onClose: () => void;
}

/** Shows a file that the user attached to a question. */
export function UserAttachmentPreview({ info, onClose }: UserAttachmentPreviewProps) {
  const name = info.displayName || info.name || info.fileName || info.docName || '';
  const file = useLoad(
    `${info.fileId || info.docId} ${info.fileLink || info.url}`,
    async (signal) => readFile(resolveAttachmentStreamPath(info), { signal, failure: '附件读取失败 ' }),
    WHOLE_FILE,
  );
  useClosesWithItsScope(file.status === 'loading', onClose);
  return createPortal(
    <div className="orvex-files user-attachment-preview">
      {file.status === 'ready' ? (
        <FilePreviewDialog
          entry={{ id: name, path: name, name, type: 'file', size: file.data.size, blob: file.data }}
          source="local"
          closeLabel="返回会话"
          onClose={onClose}
        />
      ) : (
        <Waiting
          error={file.status === 'failed' ? file.error : undefined}
          onRetry={file.retry}
          onClose={onClose}
        />
      )}
    </div>,
    document.body,
  );
}
