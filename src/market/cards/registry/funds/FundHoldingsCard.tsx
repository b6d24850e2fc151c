/*
 * Shows what a fund holds: its asset allocation as a grid, then a table of stocks and one of
 * bonds, each section only if it has entries. The holdings come from one load, while the stocks'
 * changes come from quotes that are looked up by code and joined in at render time. The bonds'
 * changes are part of the loaded report. All per cents pass through the shared fund formatters, so
 * missing values look alike everywhere.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useQuoteSummaries } from '~/market/data/quotes/useQuoteSummaries';
import '~/market/data/quotes/TrendText.css';
import { reportLanguage } from '~/market/data/api/reportGateway';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { FigureTable } from '../FigureTable';
import { fundPercentText, signedFundPercentText, percentTrendClass } from '../fundFigures';
import { useCard } from '../useCard';
import './FundHoldingsCard.css';
import { type FundHoldings, fundHoldings } from './fundLoads';

const TEXTS = { empty: 'assetsFundHoldingsEmpty', error: 'assetsFundHoldingsError' };

/**
 * A report without a date still gets its heading, with the placeholder in the date's place.
 */
const Head = ({ title, date }: { title: string; date: string }) => (
  <h6 className="fund-holdings-card__head">
    {title}
    <small>{date || NO_VALUE}</small>
  </h6>
);

function Stocks({ stocks }: { stocks: FundHoldings['stocks'] }) {
  const { t } = useTranslation();
  // Keeps the same array for as long as the stocks are the same. A new one on each render would
  // look like a new set of codes to the quote hook.
  const codes = useMemo(() => stocks.map(({ code }) => code), [stocks]);
  const quotes = useQuoteSummaries(codes);
  return (
    <FigureTable>
      <thead>
        <tr>
          <th>{t('assetsFundHoldingsStockName')}</th>
          <th>{t('assetsFundHoldingsChange')}</th>
          <th>{t('assetsFundHoldingsRatio')}</th>
        </tr>
      </thead>
      <tbody>
        {stocks.map(({ code, name, holdingRatio }) => {
          // There may be no quote for a code. The row then falls back to the name from the
          // holdings, and its change shows the placeholder in the flat colour. Once there is a
          // quote, its name goes first.
          const quote = quotes.get(code);
          return (
            <tr key={code || name}>
              <th scope="row">
                {quote?.name || name || NO_VALUE}
                <small>{code || NO_VALUE}</small>
              </th>
              <td className={`market-trend-text ${percentTrendClass(quote?.changeText, quote?.trend)}`}>
                {signedFundPercentText(quote?.changeText)}
              </td>
              <td>{fundPercentText(holdingRatio)}</td>
            </tr>
          );
        })}
      </tbody>
    </FigureTable>
  );
}

/**
 * Bonds come without a code here, so nothing is looked up for them. Their change is the one
 * against the previous period, not a price move of the day. Since names may be empty or repeat,
 * the index is part of the row key.
 */
function Bonds({ bonds }: { bonds: FundHoldings['bonds'] }) {
  const { t } = useTranslation();
  return (
    <FigureTable>
      <thead>
        <tr>
          <th>{t('assetsFundHoldingsBondName')}</th>
          <th>{t('assetsFundHoldingsRatio')}</th>
          <th>{t('assetsFundHoldingsPreviousChange')}</th>
        </tr>
      </thead>
      <tbody>
        {bonds.map(({ name, holdingRatio, changeFromPreviousPeriod: change }, index) => (
          <tr key={`${name}:${index}`}>
            <th scope="row">{name || NO_VALUE}</th>
            <td>{fundPercentText(holdingRatio)}</td>
            <td className={`market-trend-text ${percentTrendClass(change)}`}>
              {signedFundPercentText(change)}
            </td>
          </tr>
        ))}
      </tbody>
    </FigureTable>
  );
}

/** What a fund holds, and how its shares do right now. */
export function FundHoldingsCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  // The report language is passed beside the code, so that holdings loaded in one language aren't
  // taken for those of another.
  const state = useCard(fundHoldings, [zoltCode, reportLanguage()]);
  // The defaults let the card render before there is data: with three empty lists no section is
  // drawn. Stocks and bonds share the one report date.
  const { reportDate = '', assetAllocation = [], stocks = [], bonds = [] } = state.data ?? {};
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-data-card fund-holdings-card"
      title={title}
      state={state}
      texts={TEXTS}
    >
      {assetAllocation.length > 0 && (
        <FigureGrid
          columns={3}
          figures={assetAllocation.map(({ name, ratio }) => ({
            label: name || NO_VALUE,
            value: fundPercentText(ratio),
          }))}
        />
      )}
      {stocks.length > 0 && (
        <>
          <Head title={t('assetsFundHoldingsStockSection')} date={reportDate} />
          <Stocks stocks={stocks} />
        </>
      )}
      {bonds.length > 0 && (
        <>
          <Head title={t('assetsFundHoldingsBondSection')} date={reportDate} />
          <Bonds bonds={bonds} />
        </>
      )}
    </DataCard>
  );
}
