/*
 * Loads a security's returns and lets the reader choose how many years of them to see. The
 * component owns the number of years and the selected cell; the heatmap draws from both and
 * reports a press back through onSelect. Without monthly rows a LoadState stands in its place.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { IconButton } from '~/ui/controls/IconButton';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import '~/market/cards/frame/BusinessCard.css';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import { ReturnHeatmap } from './ReturnHeatmap';
import { loadStockReturns } from './returnRows';
import './ReturnSection.css';

const FEWEST = 1;
const USUAL = 6;
/**
 * The buttons move by one and are disabled at the limits, which keeps the number between 1 and 30.
 */
const MOST = 30;

/** How the security did, month by month, over as many years as the reader wants. */
export function ReturnSection({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  // The number of years takes no part in the key or the call, so changing it just cuts the loaded
  // rows differently.
  const returns = useLoad(zoltCode && `returns ${zoltCode}`, () => loadStockReturns(zoltCode));
  const [years, setYears] = useState(USUAL);
  // Empty means no choice yet; the heatmap then marks the latest month.
  const [selected, setSelected] = useState('');
  const { monthly = [], yearly = [] } = returns.data ?? {};
  // Once data has come without monthly rows, LoadState is told that the load is ready, whatever
  // its status says. Annual rows alone do not bring up the table.
  return (
    <Card className="orvex-assets-stock-detail__section">
      <div className="return-section__head">
        <SectionHeader title={t('assetsStockDetailReturnTitle')} />
        <IconButton
          icon="minus"
          label={t('assetsStockDetailReturnYearsDecrease')}
          disabled={years <= FEWEST}
          onClick={() => setYears(years - 1)}
        />
        <output>
          {years}
          {t('assetsStockDetailReturnYearUnit')}
        </output>
        <IconButton
          icon="add"
          label={t('assetsStockDetailReturnYearsIncrease')}
          disabled={years >= MOST}
          onClick={() => setYears(years + 1)}
        />
      </div>
      {monthly.length > 0 ? (
        <ReturnHeatmap
          monthlyRows={monthly}
          yearlyRows={yearly}
          selectedKey={selected}
          onSelect={setSelected}
          annualLabel={t('assetsStockDetailReturnAnnual')}
          monthUnit={t('assetsStockDetailReturnMonthUnit')}
          yearCount={years}
        />
      ) : (
        <LoadState
          of={returns.data ? { status: 'ready', retry: returns.retry } : returns}
          placeholder={<Placeholder kind="lines" count={6} />}
          waiting={t('assetsLoading')}
          failed={t('assetsError')}
          empty={t('assetsStockDetailInfoEmpty')}
          isLine
        />
      )}
    </Card>
  );
}
