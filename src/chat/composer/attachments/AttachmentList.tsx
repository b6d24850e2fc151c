import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/A2AState';
import type { ChatAttachment } from '~/chat/engine/ChatAttachment';
import { AttachmentItem } from './AttachmentItem';
import { attachmentKey } from './attachmentsOf';
import './AttachmentList.css';

interface AttachmentListProps {
  /** Removes one attachment; without it, all. */
  onCancel: (entry?: ChatAttachment) => void;
}

/** What the next question takes along. */
export function AttachmentList({ onCancel }: AttachmentListProps) {
  const chatDoc = useSelector(({ a2a }: { a2a: A2AState }) => a2a.chatDoc);
  // Sent with a question already.
  if (!chatDoc.init) return null;
  if (chatDoc.files?.length) {
    return (
      <div className="files-box">
        {chatDoc.files.map((entry, position) => (
          <AttachmentItem
            key={attachmentKey(entry) || position}
            initFile={entry}
            onCancel={() => onCancel(entry)}
          />
        ))}
      </div>
    );
  }
  return (
    chatDoc.file && (
      <div className="files-box chat-input-filebox">
        <AttachmentItem initFile={chatDoc} onCancel={() => onCancel()} />
      </div>
    )
  );
}
