import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { translate } from '~/i18n/translate';
import { rowCode, rowTrend } from '~/market/data/quotes/mergeLiveQuotes';
import {
  cellNumber,
  cellPrecision,
  cellText,
  normalizeCode,
  readColumn,
} from '~/market/data/quotes/quoteCells';
import { pricePrecision } from '~/market/data/quotes/quoteNumberFormat';
import { EMPTY_QUOTE, type SecurityQuote } from './SecurityQuote';

/** What the gateway's numbers for the state of trading mean; 7 and all others say nothing to the reader. */
const TRADE_STATUS_LABELS: Partial<Record<string, string>> = {
  1: 'assetsStockDetailTradeStatusTrading',
  2: 'assetsStockDetailTradeStatusBreak',
  3: 'assetsStockDetailTradeStatusClosed',
  4: 'assetsStockDetailTradeStatusCallAuction',
  5: 'assetsStockDetailTradeStatusSuspended',
  6: 'assetsStockDetailTradeStatusContinuousClosed',
  8: 'assetsStockDetailTradeStatusTrading',
  9: 'assetsStockDetailTradeStatusAfterHours',
  10: 'assetsStockDetailTradeStatusSuspended',
  11: 'assetsStockDetailTradeStatusSuspended',
  12: 'assetsStockDetailTradeStatusClosed',
  13: 'assetsStockDetailTradeStatusCallAuction',
  99: 'assetsStockDetailTradeStatusHalted',
};

/** Columns whose plain numbers go into `metrics` as they are; the second is read when the first is empty. */
const METRIC_COLUMNS = `
  open=OPEN high=HIGH low=LOW turnover=TURNOVER volume=VOLUME deltaVolume=DELTAVOLUME turnoverRate=CHANGEHANDRATE
  wVolumeRatio=ZLIANGBI volumeRatio=LIANGBI orderRatio=WEIBI epsForecast=FORECASTEARNINGSPERSHARE1 peTtm=PE_TTM
  peForecast=PE_PORJECTED marketCap=CAPITALMARKETVALUE marketCap2=CAPITALMARKETVALUE2 averagePrice=AVERAGEPRICE
  highLimit=HIGHLIMIT lowLimit=LOWLIMIT outerVolume=TOTALBIDVOLUME innerVolume=TOTALASKVOLUME amplitude=FLUCTUATION
  afterHoursAmount=AFTERTURNOVER afterHoursVolume=AFTERVOLUME pb=PB_MRQ listedMarketValue=LISTEDMARKETVALUE
  currencyCapital=CURRENCYCAPITAL totalCapital=TOTALCAPITAL freeShares=FREESHARES|CURRENCYCAPITAL iopv=IOPV
  premiumDiscountRatio=PREMIUMDISCOUNTRATE|PREMIUMDISCOUNTRATIO discountRate=FUNDOVERALLPREMIUMRATE upTotal=UPTOTAL
  sameTotal=SAMETOTAL downTotal=DOWNTOTAL changeYearBegin=CHANGEYEARBEGIN currentVolume=CURRENTTRANSACTIONCOUNT
  position=POSITION positionChange=POSITIONCHANGE
`
  .trim()
  .split(/\s+/)
  .map((entry) => {
    const [key, columns] = entry.split('=');
    return { key, columns: columns.split('|') };
  });

const twoDigits = (number: number) => String(number).padStart(2, '0');

/** As the page's head shows it: "09:30:05", behind "06-30" when the gateway sends an instant. */
function quoteTime(text: string): string {
  if (/^(\d{10}|\d{13})$/.test(text)) {
    const date = new Date(Number(text) * (text.length === 10 ? 1000 : 1));
    const day = [date.getUTCMonth() + 1, date.getUTCDate()].map(twoDigits).join('-');
    const time = [date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds()].map(twoDigits).join(':');
    return `${day} ${time}`;
  }
  return /^\d{5,6}$/.test(text) ? text.padStart(6, '0').replace(/(..)(..)(..)/, '$1:$2:$3') : text;
}

function statusText(status: string): string {
  const key = TRADE_STATUS_LABELS[status];
  if (key) return translate(key);
  return /[^\d.\-\s]/.test(status) ? status : '';
}

export function buildSecurityQuote(rows: readonly QuoteRow[], zoltCode: string): SecurityQuote {
  const code = normalizeCode(zoltCode);
  const row = rows.find((candidate) => rowCode(candidate) === code);
  if (!row) return EMPTY_QUOTE;

  const text = (column: string) => cellText(readColumn(row, column));
  /** The first column that holds something, as its text and as a number. */
  const figure = (...columns: string[]) => {
    const shown = columns.map(text).find(Boolean) ?? '';
    return { shown, number: cellNumber(shown) };
  };
  const plain = (...columns: string[]) => {
    const { shown, number } = figure(...columns);
    return number === null ? shown : String(number);
  };
  const number = (column: string) => figure(column).number;

  const marketType = text('MARKETTYPE').toUpperCase();
  const [nav, cumulative, navChange, navPercent, tenThousand, sevenDays, iopv, premium] = [
    ['NAV'],
    ['ACCUMULATEDNAV'],
    ['NAVCHANGE'],
    ['NAVCHGRATE'],
    ['TEN_THOUSAND_RETURN'],
    ['SEVEN_DAY_ANNUAL_RETURN'],
    ['IOPV'],
    ['PREMIUMDISCOUNTRATE', 'PREMIUMDISCOUNTRATIO'],
  ].map((columns) => figure(...columns));

  return {
    name: text('NAME'),
    code,
    price: text('MATCH'),
    pricePrecision: pricePrecision(text('MPM'), cellPrecision(readColumn(row, 'MATCH'))),
    percent: text('CHANGERANGE'),
    change: text('CHANGE'),
    priceNum: number('MATCH'),
    changeNum: number('CHANGE'),
    percentNum: number('CHANGERANGE'),
    preClose: text('PRECLOSE'),
    open: text('OPEN'),
    high: text('HIGH'),
    low: text('LOW'),
    volume: text('VOLUME'),
    turnover: text('TURNOVER'),
    turnoverRate: text('CHANGEHANDRATE'),
    deltaVolume: text('DELTAVOLUME'),
    statusText: statusText(text('TRADINGSTATUS')),
    quoteTimeText: quoteTime(text('TIME')),
    issuePrice: text('IPOPRICE'),
    issuePriceChangePercentage: text('CHANGEIPO'),
    marketType,
    catalog: text('CATALOG'),
    trend: rowTrend(row),
    hasLiveQuote: Boolean(text('MATCH') || text('CHANGERANGE')),
    fund: {
      latestNav: nav.shown,
      latestNavNum: nav.number,
      cumulativeNav: cumulative.shown,
      cumulativeNavNum: cumulative.number,
      navChange: navChange.shown,
      navChangeNum: navChange.number,
      navChangePercent: navPercent.shown,
      navChangePercentNum: navPercent.number,
      tenThousandReturn: tenThousand.shown,
      tenThousandReturnNum: tenThousand.number,
      sevenDayAnnualReturn: sevenDays.shown,
      sevenDayAnnualReturnNum: sevenDays.number,
      iopv: iopv.shown,
      iopvNum: iopv.number,
      premiumDiscountRatio: premium.shown,
      premiumDiscountRatioNum: premium.number,
      navDate: text('NAVDATE'),
      fundTypeCode: text('FUNDTYPE'),
      riskLevelCode: text('FUNDRISKLEVEL'),
      periods: {
        oneMonth: plain('RETURN_1M'),
        threeMonth: plain('RETURN_3M'),
        sixMonth: plain('RETURN_6M'),
        oneYear: plain('RETURN_1Y'),
        threeYear: plain('RETURN_3Y'),
        fiveYear: plain('RETURN_5Y'),
        ytd: plain('RETURN_YTD'),
        sinceInception: plain('RETURN_SINCE_INCEPTION'),
        annualizedReturn: plain('ANNUALIZEDRETURN'),
      },
    },
    metrics: {
      ...Object.fromEntries(METRIC_COLUMNS.map(({ key, columns }) => [key, plain(...columns)])),
      earningsPerShare: plain(marketType.includes('HK') ? 'EPS_TTM_LC' : 'EARNINGPERSHARE'),
      orderDifference: String(Math.round((number('WEICHA') ?? 0) / 100)),
      dividendYieldTtm: String((number('DIVIDENDYIELDRATIO') ?? 0) / 10_000),
    },
  };
}
