import type { ReactNode } from 'react';
import type { QAItem } from './QAItem';

interface PlainQuestionRowProps {
  item: QAItem;
  /** Pixels; the last answer gets the whole list to grow into. */
  minHeight?: number;
  children: ReactNode;
}

/** A question with its answer below. Other features find the row by its task id. */
export const PlainQuestionRow = ({ item, minHeight, children }: PlainQuestionRowProps) => (
  <div
    className={`chat-list-item chat-list-item-${item.index}`}
    data-task-id={item.taskId}
    style={{ minHeight }}
  >
    <p className="plain-question">{item.question}</p>
    {children}
  </div>
);
