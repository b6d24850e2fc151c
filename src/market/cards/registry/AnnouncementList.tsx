import './AnnouncementList.css';

interface Announcement {
  id: string;
  title: string;
  /** As it is shown. */
  date: string;
  /** Without it there is nothing to open. */
  onOpen?: () => void;
}

/** Announcements that open, with their days. */
export const AnnouncementList = ({ items }: { items: readonly Announcement[] }) => (
  <div className="announcement-list">
    {items.map(({ id, title, date, onOpen }) => (
      <button key={id} type="button" className="announcement-list__item" disabled={!onOpen} onClick={onOpen}>
        {title}
        <time>{date}</time>
      </button>
    ))}
  </div>
);
