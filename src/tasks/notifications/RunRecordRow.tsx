/*
 * Draws one result as a single button, so the whole row can be pressed; its texts arrive ready to
 * show, and it keeps no state.
 */
import './RunRecordRow.css';

interface RunRecordRowProps {
  title: string;
  /**
   * An empty string leaves this part out, just as undefined does.
   */
  content?: string;
  time: string;
  isUnread: boolean;
  onOpen: () => void;
}

/** What came of one run; a tap opens the answer. */
export const RunRecordRow = ({ title, content, time, isUnread, onOpen }: RunRecordRowProps) => (
  <button type="button" className={`notify-item${isUnread ? ' is-unread' : ''}`} onClick={onOpen}>
    <span className="notify-item__head">
      <span className="notify-item__title">{title}</span>
      {isUnread && <span className="notify-item__dot" role="img" aria-label="unread" />}
    </span>
    {content && <span className="notify-item__content">{content}</span>}
    <span className="notify-item__time">{time}</span>
  </button>
);
