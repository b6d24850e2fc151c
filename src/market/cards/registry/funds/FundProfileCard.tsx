/*
 * Shows when a fund was started, how old it is, how large it is now, and how its size went from
 * report to report as a bar chart. One load brings all of it; the age is worked out from the start
 * date at render time. The chart is left out if there is no history, while the summary keeps its
 * two lines and puts placeholders in them.
 */
import { useTranslation } from 'react-i18next';
import { translate } from '~/i18n/translate';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { dayTooltip, valueAxis } from '~/market/cards/charts/chartParts';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { PLOT } from '~/ui/charts/chartStyle';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { fundAge, type FundProfile, fundProfile } from './fundLoads';
import './FundProfileCard.css';

const TEXTS = { empty: 'assetsFundProfileEmpty', error: 'assetsFundProfileError' };

/** How large the fund was at each of its last reports. */
function buildScaleOption(reports: FundProfile['scaleHistory'], colours: ThemeColours): ChartOption {
  // The keys stand in the order of the three names they are taken apart into. This is a plain
  // function and not a component, so it calls translate instead of the hook.
  const [time, name, unit] = [
    'assetsStockDetailShareholderTime',
    'assetsFundProfileScaleChange',
    'assetsFundProfileScaleUnit',
  ].map((key) => translate(key));
  // In the y axis, scale and splitNumber stand after the spread so that they win over what
  // valueAxis sets. With scale on, the axis needn't start at zero, so the differences between the
  // reports are easier to see, but the bars' heights are then not in proportion to the sizes.
  return {
    animation: false,
    grid: { ...PLOT, left: 8, right: 8, top: 12, bottom: 8 },
    tooltip: dayTooltip(reports, ({ date, value }) => [`${time}:${date}`, `${name}:${value}${unit}`]),
    xAxis: {
      type: 'category',
      data: reports.map(({ date }) => date),
      axisLabel: { color: colours.text3, fontSize: 10, hideOverlap: true },
      axisLine: { lineStyle: { color: colours.line } },
      axisTick: { show: false },
    },
    yAxis: {
      ...valueAxis({ scale: {}, label: (value) => value + unit, hasLines: true }, colours),
      scale: true,
      splitNumber: 4,
    },
    series: [
      { type: 'bar', name, barMaxWidth: 14, color: '#3f70ef', data: reports.map(({ value }) => value) },
    ],
  };
}

/** Since when there is the fund, and how large it is. */
export function FundProfileCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(fundProfile, [zoltCode]);
  // The latest scale has no default, because 0 would look like a real size; it is checked by type
  // further down.
  const { fundStartDate = '', latestScale, scaleHistory = [] } = state.data ?? {};
  // Worked out even while the start date is still empty. Where no age comes back, the brackets
  // after the date are left out.
  const age = fundAge(fundStartDate);
  const unit = t('assetsFundProfileScaleUnit');
  const name = t('assetsFundProfileScaleChange');
  // A size of 0 is a number and is shown as 0.00 with its unit; only a value that is no number
  // gets the placeholder. The chart's wrapper acts as an image with a name, since a screen reader
  // can't read the drawing. The builder is defined outside the component, so it stays the same
  // function from render to render.
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-data-card fund-profile-card"
      title={title}
      state={state}
      texts={TEXTS}
    >
      <dl className="fund-profile-card__summary">
        <div>
          <dt>{t('assetsFundProfileStartDate')}</dt>
          <dd>
            {fundStartDate || NO_VALUE}
            {age && `(${t('assetsFundProfileAge', { ...age })})`}
          </dd>
        </div>
        <div>
          <dt>{t('assetsFundProfileScale')}</dt>
          <dd>{typeof latestScale === 'number' ? latestScale.toFixed(2) + unit : NO_VALUE}</dd>
        </div>
      </dl>
      {scaleHistory.length > 0 && (
        <>
          <div role="img" aria-label={name} data-point-count={scaleHistory.length}>
            <BuiltChart data={scaleHistory} build={buildScaleOption} height={210} />
          </div>
          <p className="fund-profile-card__legend">
            <i />
            {name}
          </p>
        </>
      )}
    </DataCard>
  );
}
