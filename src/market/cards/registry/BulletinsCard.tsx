/*
 * Lists the last bulletins of a company or a fund under two tabs. The chosen tab is this card's
 * own state and part of what `useSteadyCard` is asked with, so another tab asks for another list.
 * Each bulletin becomes a row and also the item that is handed on when the row is opened.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { type BulletinTab, loadLatestBulletins } from '~/market/data/api/companyBulletins';
import { AnnouncementList } from './AnnouncementList';
import type { CardProps } from './CardProps';
import { DataCard } from './DataCard';
import { useSteadyCard } from './useCard';

interface BulletinsCardProps extends Pick<CardProps, 'zoltCode' | 'title' | 'onItemClick'> {
  cardKey?: string;
  className?: string;
  /** What the names of the tabs begin with among the texts. */
  words: string;
  /**
   * Keys of translations, unlike `title`, which is shown as it is.
   */
  texts: { empty: string; error: string };
}

/** Companies announce things while the page is open. */
const bulletins = forAccount(
  (code: string, tab: BulletinTab) => async (signal) =>
    (await loadLatestBulletins(code, tab, signal)).data.items,
  { minutes: 1 },
);

/** What a company or a fund has announced last, or its last reports. */
export function BulletinsCard({ zoltCode, onItemClick, words, ...frame }: BulletinsCardProps) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<BulletinTab>('all');
  const state = useSteadyCard(bulletins, [zoltCode, tab]);
  const items = (state.data ?? []).map(({ id, title, displayDate: date, publishedAt, attachments }) => {
    // The names that `SectionItem` has, since `onItemClick` takes one of those.
    const item = {
      documentId: id,
      title,
      dateLabel: date,
      publishTime: publishedAt,
      documentType: 'na',
      attachmentCount: attachments.length,
      attachments,
    };
    // Without a handler `onOpen` is undefined, and the row's button is disabled.
    return { id, title, date, onOpen: onItemClick && (() => onItemClick(item, 'announcement')) };
  });
  // `words` is half a key: with `x` the labels are looked up as `xTabAll` and `xTabPeriodic`, so
  // both have to be among the texts.
  return (
    <DataCard
      {...frame}
      tabs={[
        { key: 'all' as const, label: t(`${words}TabAll`) },
        { key: 'periodic' as const, label: t(`${words}TabPeriodic`) },
      ]}
      activeTab={tab}
      onTabChange={setTab}
      state={state}
    >
      <AnnouncementList items={items} />
    </DataCard>
  );
}
