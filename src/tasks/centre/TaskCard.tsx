import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import './TaskCard.css';

const MOST_SHOWN = 99;

interface TaskCardProps {
  name: string;
  /** Beside the name. */
  code?: string;
  content: string;
  /** When the task runs. */
  tag: string;
  unread: number;
  onOpen: () => void;
  onOpenRecords: () => void;
  /** At the end of the last line: what one can do with the task. */
  children: ReactNode;
}

/** A task or an alert. A tap opens it, except on the buttons that the card has besides. */
export function TaskCard({
  name,
  code,
  content,
  tag,
  unread,
  onOpen,
  onOpenRecords,
  children,
}: TaskCardProps) {
  const { t } = useTranslation();
  const count = unread > MOST_SHOWN ? `${MOST_SHOWN}+` : String(unread);
  const badge = unread > 0 && <span className="task-card__badge">{count}</span>;
  return (
    <article className="task-card">
      <header className="task-card__head">
        <button type="button" className="task-card__open" onClick={onOpen}>
          <span className="task-card__name">{name}</span>
          {badge}
        </button>
        {code && <span className="task-card__code">{code}</span>}
        <span className="task-card__records">
          {badge}
          <IconButton
            icon="clock"
            label={`${t('ScheduledTaskRunRecords')}${unread > 0 ? ` ${count}` : ''}`}
            onClick={onOpenRecords}
          />
        </span>
      </header>
      {content && <p className="task-card__content">{content}</p>}
      <footer className="task-card__foot">
        <span className="task-card__tag">{tag}</span>
        {children}
      </footer>
    </article>
  );
}
