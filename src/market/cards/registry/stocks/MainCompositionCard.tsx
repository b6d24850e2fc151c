import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { amountText } from '~/app/base/text/amountText';
import { RING_COLORS, RingChart } from '~/market/cards/charts/RingChart';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { FigureTable } from '../FigureTable';
import { useCard } from '../useCard';
import {
  type Composition,
  type CompositionDimension,
  compositionDimensions,
  compositionMarketOf,
  compositions,
} from './mainComposition';
import './MainCompositionCard.css';

const TEXTS = { empty: 'assetsStockMainCompositionEmpty', error: 'assetsStockMainCompositionError' };
const WORDS = { product: 'Product', region: 'Region', industry: 'Industry' };
/** Two decimals only stand before a unit. */
const moneyText = (value: number) =>
  amountText(value, { isGrouped: true }).replace(/\.0+$|(\.\d*[1-9])0+$/, '$1');
const percentText = (percent: number) => `${(percent * 100).toFixed(2)}%`;

function Shares({ data, dimension }: { data: Composition; dimension: CompositionDimension }) {
  const { t } = useTranslation();
  return (
    <>
      <RingChart
        label={t('assetsStockMainCompositionChartLabel')}
        items={data.items}
        centre={{
          title: t('assetsStockMainCompositionTotalRevenue'),
          value: moneyText(data.total),
        }}
        describe={(index) => {
          const { name, value, percent } = data.items[index];
          return `${name || NO_VALUE}\n${moneyText(value)}  ${percentText(percent)}`;
        }}
      />
      <FigureTable className="main-composition">
        <thead>
          <tr>
            <th>{t(`assetsStockMainComposition${WORDS[dimension]}Category`)}</th>
            <th>{t('assetsStockMainCompositionRevenueShare')}</th>
          </tr>
        </thead>
        <tbody>
          {data.items.map(({ id, name, value, percent }, index) => (
            <tr key={id}>
              <th scope="row">
                <i style={{ background: RING_COLORS[index % RING_COLORS.length] }} />
                {name}
              </th>
              <td>
                {moneyText(value)} <b>{percentText(percent)}</b>
              </td>
            </tr>
          ))}
        </tbody>
      </FigureTable>
    </>
  );
}

/** What a company's sales are made of. */
export function MainCompositionCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const market = compositionMarketOf(zoltCode);
  const [dimension, setDimension] = useState<CompositionDimension>('product');
  const state = useCard(compositions, market && [zoltCode, dimension]);
  if (!market) return null;
  const { reportDate } = state.data ?? {};
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__main-composition"
      title={title}
      meta={reportDate && t('assetsStockMainCompositionReportDate') + reportDate}
      tabs={compositionDimensions[market].map((key) => ({
        key,
        label: t(`assetsStockMainComposition${WORDS[key]}`),
      }))}
      activeTab={dimension}
      onTabChange={setDimension}
      state={state}
      texts={TEXTS}
    >
      {state.data && <Shares data={state.data} dimension={dimension} />}
    </DataCard>
  );
}
