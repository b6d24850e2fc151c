import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { type BulletinTab, loadLatestBulletins } from '~/market/data/api/companyBulletins';
import type { SectionProps } from '~/market/detail/page/SectionProps';
import { AnnouncementList } from '../../registry/AnnouncementList';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsError' };
const TABS = [
  ['all', 'assetsStockDetailMustReadBulletinTabAll'],
  ['periodic', 'assetsStockDetailMustReadBulletinTabPeriodic'],
] as const;

/** Companies announce things while the page is open. */
const bulletins = forAccount(
  async (code: string, tab: BulletinTab) => (await loadLatestBulletins(code, tab)).data.items,
  { minutes: 1 },
);

/** What a company has announced last, or its last reports. */
export function MustReadBulletinsSection({
  zoltCode,
  onItemClick,
}: Pick<SectionProps, 'zoltCode'> & Partial<Pick<SectionProps, 'onItemClick'>>) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<BulletinTab>('all');
  const state = useCard(bulletins, [zoltCode, tab]);
  const items = (state.data ?? []).map(({ id, title, displayDate: date, publishedAt: publishTime }) => {
    const item = { documentId: id, title, dateLabel: date, publishTime, documentType: 'na' };
    return { id, title, date, onOpen: onItemClick && (() => onItemClick(item, 'announcement')) };
  });
  return (
    <DataCard
      title={t('assetsStockDetailMustReadBulletinTitle')}
      tabs={TABS.map(([key, label]) => ({ key, label: t(label) }))}
      activeTab={tab}
      onTabChange={setTab}
      state={state}
      texts={TEXTS}
    >
      <AnnouncementList items={items} />
    </DataCard>
  );
}
