import './ConversationSkeleton.css';

const lines = (count: number) =>
  Array.from({ length: count }, (_, position) => <div key={position} className="skeleton-line" />);

/** Stands for a conversation that is being loaded. */
export function ConversationSkeleton({ isClientRecord }: { isClientRecord: boolean }) {
  return (
    <div
      className={`placeholder share-preview-empty${isClientRecord ? ' share-preview-empty--client-record' : ''}`}
      data-testid="conversation-detail-skeleton"
      aria-busy
    >
      <div className="skeleton-question">
        {isClientRecord && <div className="skeleton-avatar skeleton-avatar--client" />}
        <div className="skeleton-text">{lines(3)}</div>
      </div>
      <div className="skeleton-answer">
        <div className="skeleton-avatar" />
        <div className="skeleton-text">{lines(9)}</div>
      </div>
    </div>
  );
}
