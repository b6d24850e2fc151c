/*
 * Shows one economic indicator as a card: the latest value, the one before it, the period of the
 * latest, and a sparkline through them all. The values arrive with the latest last, so the card
 * reads from the end of the list. Without a model the values and the period fall back to NO_VALUE,
 * and the card can still open the indicator's page by its id.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { pageJump } from '~/app/host/hostBridge';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { type PaneLook, PaneSparkline, placesInTurn } from '../PaneSparkline';
import { QuoteCard } from '../QuoteCard';
import type { EconomicIndicatorModel } from './loadEconomicIndicators';

const LOOK: PaneLook = {
  width: 100,
  height: 30,
  margin: 3,
  marginTop: 4,
  // Equal values of 200 get a span of 2; at 0 the fallback is 1.
  spanOfEqual: (value) => 0.01 * Math.abs(value) || 1,
  shade: 0.22,
};

/** Points say nothing about a mood. */
const WITHOUT_UNIT = 'G0002325';

/** The host's page of an indicator. */
const INDICATOR_PAGE = '922609540089';

/**
 * Large values lose their decimals, whatever their sign: 12345.6 gives 12346, 3.14159 gives 3.14.
 */
export const economyValueText = (value: number | undefined): string =>
  value === undefined ? NO_VALUE : value.toFixed(Math.abs(value) >= 10_000 ? 0 : 2);

/** The span that a value is about: a year, a quarter, a month or a day. */
export function formatEconomyPeriod(date: string, freq: string, isEnglish: boolean): string {
  // Anything but digits goes first, so 2024-06-30 and 20240630 read alike. Exactly eight digits
  // are needed: 202406 gives NO_VALUE.
  const [, year, month, day] = /^(\d{4})(\d{2})(\d{2})$/.exec(date.replace(/\D/g, '')) ?? [];
  if (!year) return NO_VALUE;
  // Months 4 to 6 give 2, since 4 / 3 is rounded up.
  const quarter = Math.ceil(Number(month) / 3);
  if (/^[年Y]$/.test(freq)) return isEnglish ? year : `${year}年`;
  if (/^[季Q]$/.test(freq)) return isEnglish ? `Q${quarter}` : `${quarter}季度`;
  if (/^[月M]$/.test(freq)) return isEnglish ? `${Number(month)}M` : `${Number(month)}月`;
  return `${month}-${day}`;
}

interface EconomyCardProps {
  id: string;
  name: string;
  /** Until it is there, the card says nothing. */
  model?: EconomicIndicatorModel;
  isEnglish: boolean;
}

export function EconomyCard({ id, name, model, isEnglish }: EconomyCardProps) {
  const { t } = useTranslation();
  const values = model?.values ?? [];
  // A single value leaves previous undefined, and an empty list leaves both undefined.
  const [latest, previous] = [values[values.length - 1], values[values.length - 2]];
  // Depends on model and not on values, since the fallback [] is a new array in each render.
  const places = useMemo(() => placesInTurn((model?.values ?? []).map(({ value }) => value)), [model]);
  const period = latest ? formatEconomyPeriod(latest.date, model?.freq ?? '', isEnglish) : NO_VALUE;
  return (
    <QuoteCard
      name={name}
      price={economyValueText(latest?.value)}
      priceTail={latest && id !== WITHOUT_UNIT ? model?.indexUnit : undefined}
      changes={[
        `${t('stockHomeMarketEconomyPrevious')} ${economyValueText(previous?.value)}`,
        `${t('stockHomeMarketEconomyTime')} ${period}`,
      ]}
      trend={trendOfRate(latest?.value)}
      changeTrend="flat"
      onOpen={() => pageJump({ functionid: INDICATOR_PAGE, parameter: { zoltCode: id } })}
    >
      <PaneSparkline places={places} look={LOOK} trend={latest?.value >= values[0]?.value ? 'up' : 'down'} />
    </QuoteCard>
  );
}
