import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import { LiveList } from '~/market/data/lists/LiveList';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { SearchField } from '~/ui/controls/SearchField';
import { HoldingsRowSkeleton } from '../analysis/HoldingsSkeletons';
import { isCashRow } from '../isCashRow';
import type { CashFlowMode } from '../trade/cashSettings';
import { arrangePositions, POSITION_SORT_FIELDS, type PositionSort, sortAfterTap } from './positionOrder';
import { OpenPositionContext, POSITION_HEIGHT, PositionRow } from './PositionRow';
import './PositionsSection.css';

interface PositionsSectionProps {
  holdings: readonly HoldingRecord[];
  isLoading: boolean;
  /** The portfolio's own: its cash has this code. */
  currency: string;
  /** What amounts are shown in. */
  reportingCurrency: string;
  cashMode: CashFlowMode;
  filter: string;
  onFilter: (text: string) => void;
  onAdd: () => void;
  onOpen: (code: string) => void;
}

const CASH_RULE_TEXTS = {
  trade: 'assetsHoldingsCashRuleTrade',
  transfer: 'assetsHoldingsCashRuleTransfer',
};
const ARROWS = { asc: ' ↑', desc: ' ↓' };

/** What the portfolio holds, at live prices. */
export function PositionsSection({
  holdings,
  isLoading,
  currency,
  reportingCurrency,
  cashMode,
  filter,
  onFilter,
  onAdd,
  onOpen,
}: PositionsSectionProps) {
  const { t } = useTranslation();
  const [sort, setSort] = useState<PositionSort>();
  const positions = useMemo(
    () =>
      holdings.map((holding) => {
        const isCash = isCashRow(holding, currency);
        // Else dollars would stand as a number of yuan.
        const isForeign = isCash && reportingCurrency !== currency;
        const marketValue = isForeign ? `${holding.marketValue} ${reportingCurrency}` : holding.marketValue;
        return { ...holding, isCash, marketValue };
      }),
    [holdings, currency, reportingCurrency],
  );
  const { rows } = useLiveQuotes(positions.map(({ code }) => code));
  const shown = arrangePositions(mergeLiveQuotes(positions, rows), filter, sort);
  return (
    <Card>
      <div className="positions__head">
        <SectionHeader title={t('assetsHoldingsPositions')} />
        {/* A sale is measured against what there is. */}
        <Button isSmall disabled={isLoading} onClick={onAdd}>
          + {t('assetsHoldingsAdd')}
        </Button>
      </div>
      {cashMode !== 'unset' && (
        <p className="positions__rule">
          <span aria-hidden="true">!</span>
          {t(CASH_RULE_TEXTS[cashMode])}
        </p>
      )}
      <SearchField label={t('assetsHoldingsSearchPlaceholder')} value={filter} onChange={onFilter} />
      <div className="positions__sorts">
        {POSITION_SORT_FIELDS.map(({ field, labelKey }) => {
          const isChosen = sort?.field === field;
          return (
            <button
              key={field}
              type="button"
              className={`positions__sort${isChosen ? ' is-active' : ''}`}
              aria-pressed={isChosen}
              onClick={() => setSort(sortAfterTap(sort, field))}
            >
              {t(labelKey)}
              {isChosen && ARROWS[sort.direction]}
            </button>
          );
        })}
      </div>
      {isLoading && <HoldingsRowSkeleton />}
      {!isLoading && !shown.length && <p className="positions__empty">{t('assetsEmpty')}</p>}
      <OpenPositionContext value={onOpen}>
        <LiveList items={shown} rowHeight={POSITION_HEIGHT} Row={PositionRow} />
      </OpenPositionContext>
    </Card>
  );
}
