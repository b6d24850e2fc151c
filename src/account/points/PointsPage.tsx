import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { dateOf, timeText } from '~/app/base/text/timeText';
import { Card } from '~/ui/cards/Card';
import { Fold } from '~/ui/cards/Fold';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { useLoad } from '~/ui/load/useLoad';
import { type Pages, usePages } from '~/ui/load/usePages';
import { useToday } from '~/ui/useToday';
import { usePointsText } from '../my/usePointsText';
import './PointsPage.css';
import { forgetRowsUnlessOf } from './pointsPageCache';
import { loadComponents, loadRecordsPage, type PointsComponent, type PointsRecord } from './pointsRecords';

const FILTERS = [
  { id: 'ALL', textKey: 'PointFilterAll', type: '' },
  { id: 'CONSUME', textKey: 'PointFilterConsume', type: 'CONSUME' },
  { id: 'PURCHASE', textKey: 'PointFilterPurchase', type: 'PURCHASE' },
  { id: 'GIFTED', textKey: 'PointFilterGifted', type: 'GIFTED' },
] as const;
type Filter = (typeof FILTERS)[number]['id'];

const RULES = [1, 3, 6];

/** Words that nobody knows stand as the service has them. */
function useTypeText() {
  const { t } = useTranslation();
  return (type: string) => t(`PointTxn${type}`, { defaultValue: type });
}

function ComponentRow({ component }: { component: PointsComponent }) {
  const { t } = useTranslation();
  const typeText = useTypeText();
  const { type, balance, total, expireTime } = component;
  const today = useToday();
  const isLastDay = dateOf(expireTime).toDate().toDateString() === today;
  const expiry = expireTime
    ? `${t('PointCategoryExpireTime')} ${timeText(expireTime, { dayText: () => undefined, dates: ['YYYY-MM-DD', 'YYYY-MM-DD'] })}`
    : t('PointCategoryLongTerm');
  return (
    <li>
      <span>
        <strong>{typeText(type)}</strong>
        {isLastDay ? t('PointCategoryToday') : expiry}
      </span>
      <span className="points-page__figure">
        <strong>{balance.toLocaleString()}</strong>
        {`${t('PointCategoryTotal')} ${total.toLocaleString()}`}
      </span>
    </li>
  );
}

interface RecordsProps {
  records: Pages<PointsRecord>;
  filter: Filter;
  onFilter: (filter: Filter) => void;
}

function Records({ records, filter, onFilter }: RecordsProps) {
  const { t } = useTranslation();
  const typeText = useTypeText();
  useToday();
  return (
    <Card>
      <SectionHeader title={t('PointChangeRecords')} />
      <Tabs
        isFlush
        label={t('PointType')}
        tabs={FILTERS.map(({ id, textKey }) => ({ id, label: t(textKey) }))}
        chosen={filter}
        onChoose={onFilter}
      />
      <ul className="points-page__rows">
        {records.data?.map(({ id, title, type, points, time }) => (
          <li key={id}>
            <span>
              <strong>{title || typeText(type)}</strong>
              {timeText(time)}
            </span>
            <strong className={points > 0 ? 'is-gain' : ''}>
              {`${points > 0 ? '+' : ''}${points.toLocaleString()}`}
            </strong>
          </li>
        ))}
      </ul>
      <PagesEnd of={records} empty={t('PointEmptyRecords')} />
    </Card>
  );
}

function OwnPoints() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const balance = usePointsText();
  const components = useLoad('components', loadComponents);
  const [filter, setFilter] = useState<Filter>('ALL');
  const { type } = FILTERS.find(({ id }) => id === filter)!;
  const records = usePages({
    key: `records ${type}`,
    load: (next?: number) => loadRecordsPage(type, next),
    idOf: ({ id }) => id,
  });
  const { retry } = components;
  const { refresh } = records;
  useEffect(() => {
    if (balance === '--' || !forgetRowsUnlessOf(balance)) return;
    retry();
    refresh();
  }, [balance, retry, refresh]);
  return (
    <div className="points-page__content">
      <Card>
        <p className="points-page__label">{t('PointAvailableTotal')}</p>
        <div className="points-page__balance">
          <strong>{balance}</strong>
          <Button kind="filled" isSmall onClick={() => void navigate('/personalCenter/upgradePlan')}>
            {t('PointRechargeCTA')}
          </Button>
        </div>
        {components.data?.length ? (
          <ul className="points-page__rows">
            {components.data.map((component) => (
              <ComponentRow key={`${component.type} ${component.expireTime}`} component={component} />
            ))}
          </ul>
        ) : (
          <LoadState of={components} isLine empty={null} />
        )}
      </Card>
      <Records records={records} filter={filter} onFilter={setFilter} />
      <Card>
        <SectionHeader title={t('PointRules')} />
        {RULES.map((rule) => (
          <Fold key={rule} title={t(`SubscriptionFaqQ${rule}`)}>
            {t(`SubscriptionFaqA${rule}`)}
          </Fold>
        ))}
      </Card>
    </div>
  );
}

/** What points the reader has, what they consist of, and what has moved them. */
export function PointsPage() {
  const { t } = useTranslation();
  return (
    <HeaderPage title={t('MyPoints')} onBack={useStepBack()} nativeMode="full" className="points-page">
      <OwnPoints key={useOwnerKey()} />
    </HeaderPage>
  );
}
