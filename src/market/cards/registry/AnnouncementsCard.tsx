/*
 * Shows the latest announcements of a fund as rows that open them. `useCard` takes the loader and
 * the code and gives a state; its data become the rows, while `DataCard` reads from the same state
 * whether to show them, a placeholder or a message.
 */
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { formatDocumentTime } from '~/market/detail/documents/documentTime';
import { loadLatestAnnouncements } from '~/market/detail/documents/securityFeeds';
import { AnnouncementList } from './AnnouncementList';
import type { CardProps } from './CardProps';
import { DataCard } from './DataCard';
import { useCard } from './useCard';

/**
 * Keys, which `DataCard` translates.
 */
const TEXTS = { empty: 'assetsFundAnnouncementEmpty', error: 'assetsFundAnnouncementError' };

/** Announcements come while the page is open: they serve for a minute. */
const announcements = forAccount(loadLatestAnnouncements, { minutes: 1 });

/** What a fund has announced lately. */
export function FundAnnouncementCard({ zoltCode, cardKey, title, onItemClick }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(announcements, [zoltCode]);
  // Before data has come the rows are an empty list. An item without a document, or a card without
  // a handler, gets no `onOpen`, which disables its button.
  const items = (state.data ?? []).map((item) => ({
    id: item.id,
    title: item.title,
    date: formatDocumentTime(item.publishTime, 'announcement').replace('/', '-'),
    onOpen: item.documentId && onItemClick ? () => onItemClick(item, 'announcement') : undefined,
  }));
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-announcement"
      title={title || t('assetsFundAnnouncementTitle')}
      state={state}
      texts={TEXTS}
    >
      <AnnouncementList items={items} />
    </DataCard>
  );
}
