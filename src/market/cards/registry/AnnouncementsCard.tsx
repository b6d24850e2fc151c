import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { formatDocumentTime } from '~/market/detail/documents/documentTime';
import { loadLatestAnnouncements } from '~/market/detail/documents/securityFeeds';
import './AnnouncementsCard.css';
import type { CardProps } from './CardProps';
import { DataCard } from './DataCard';
import { useCard } from './useCard';

const TEXTS = { empty: 'assetsFundAnnouncementEmpty', error: 'assetsFundAnnouncementError' };

/** Announcements come while the page is open: they serve for a minute. */
const announcements = forAccount(loadLatestAnnouncements, { minutes: 1 });

/** What a fund has announced lately. */
export function FundAnnouncementCard({ zoltCode, cardKey, title, onItemClick }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(announcements, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-announcement"
      title={title || t('assetsFundAnnouncementTitle')}
      state={state}
      texts={TEXTS}
    >
      <div className="fund-announcement-card__list">
        {state.data?.map((item) => (
          <button
            key={item.id}
            type="button"
            className="fund-announcement-card__item"
            disabled={!item.documentId || !onItemClick}
            onClick={() => onItemClick?.(item, 'announcement')}
          >
            {item.title}
            <time>{formatDocumentTime(item.publishTime, 'announcement').replace('/', '-')}</time>
          </button>
        ))}
      </div>
    </DataCard>
  );
}
