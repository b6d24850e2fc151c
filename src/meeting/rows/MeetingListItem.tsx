import type { ReactNode } from 'react';
import './MeetingListItem.css';
import { MeetingStatusBadge, type MeetingStatusBadgeProps } from './MeetingStatusBadge';

interface MeetingListItemProps extends MeetingStatusBadgeProps {
  meetingId: string;
  title: ReactNode;
  time: ReactNode;
  onOpen: () => void;
  /** Stands beside the row: a tap on it opens nothing. */
  action?: ReactNode;
  /** What it is, where that tells more than how far it has got. */
  kind?: string;
  /** The title is shown whole. */
  multiline?: boolean;
  className?: string;
  titleClassName?: string;
  metaClassName?: string;
}

/** A meeting in any list. */
export function MeetingListItem({
  meetingId,
  title,
  time,
  onOpen,
  action,
  kind,
  multiline = false,
  className = '',
  titleClassName = '',
  metaClassName = '',
  ...badge
}: MeetingListItemProps) {
  const lines = multiline ? 'meeting-list-item--multiline' : '';
  return (
    <article
      className={`meeting-list-item mtg-row ${lines} ${className}`.replace(/ +/g, ' ').trim()}
      data-meeting-id={meetingId}
    >
      <button type="button" className="meeting-list-item__main" onClick={onOpen}>
        <h3 className={`meeting-list-item__title ${titleClassName}`.trim()}>{title}</h3>
        <span className={`meeting-list-item__meta ${metaClassName}`.trim()}>
          <time className="meeting-list-item__time">{time}</time>
          {kind ? <span className="meeting-status">{kind}</span> : <MeetingStatusBadge {...badge} />}
        </span>
      </button>
      {action}
    </article>
  );
}
