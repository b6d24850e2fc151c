import { Suspense, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { ChatAttachment } from '~/chat/engine/conversation/ChatAttachment';
import { lazyComponent } from '~/ui/lazyComponent';
import { attachmentKey } from './attachmentsOf';
import './AttachmentList.css';

const AttachmentItem = lazyComponent(() => import('./AttachmentItem').then((m) => m.AttachmentItem));

interface AttachmentListProps {
  /** Removes one attachment; without it, all. */
  onCancel: (entry?: ChatAttachment) => void;
}

/** What the next question takes along. */
export function AttachmentList({ onCancel }: AttachmentListProps) {
  const chatDoc = useSelector(({ a2a }: ConversationState) => a2a.chatDoc);
  const { init, file, files = [] } = chatDoc;
  const row = useRef<HTMLDivElement>(null);
  const newest = files.length ? attachmentKey(files[files.length - 1]) : '';
  useEffect(() => {
    if (newest && row.current) row.current.scrollLeft = row.current.scrollWidth;
  }, [newest]);
  // Without `init` they went with a question already.
  if (!init || !(file || files.length)) return null;
  return (
    <div ref={row} className="files-box">
      <Suspense>
        {files.map((entry, position) => (
          <AttachmentItem
            key={attachmentKey(entry) || position}
            initFile={entry}
            onCancel={() => onCancel(entry)}
          />
        ))}
        {!files.length && <AttachmentItem initFile={chatDoc} onCancel={() => onCancel()} />}
      </Suspense>
    </div>
  );
}
