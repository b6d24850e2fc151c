import type { Trend } from '~/market/data/quotes/quoteCells';

/** As texts, each number a second time as one. */
interface FundFigures {
  latestNav: string;
  latestNavNum: number | null;
  cumulativeNav: string;
  cumulativeNavNum: number | null;
  navChange: string;
  navChangeNum: number | null;
  navChangePercent: string;
  navChangePercentNum: number | null;
  tenThousandReturn: string;
  tenThousandReturnNum: number | null;
  sevenDayAnnualReturn: string;
  sevenDayAnnualReturnNum: number | null;
  iopv: string;
  iopvNum: number | null;
  premiumDiscountRatio: string;
  premiumDiscountRatioNum: number | null;
  navDate: string;
  fundTypeCode: string;
  riskLevelCode: string;
  periods: Record<FundPeriod, string>;
}

export type FundPeriod =
  | 'oneMonth'
  | 'threeMonth'
  | 'sixMonth'
  | 'oneYear'
  | 'threeYear'
  | 'fiveYear'
  | 'ytd'
  | 'sinceInception'
  | 'annualizedReturn';

/** What a security's page knows of it at this moment. Every push makes a new one. */
export interface SecurityQuote {
  name: string;
  code?: string;
  price: string;
  /** How many decimals a price has; null when nobody tells. */
  pricePrecision?: number | null;
  percent: string;
  change: string;
  priceNum: number | null;
  changeNum: number | null;
  percentNum: number | null;
  preClose: string;
  open: string;
  high: string;
  low: string;
  volume: string;
  turnover: string;
  turnoverRate: string;
  deltaVolume: string;
  statusText: string;
  quoteTimeText: string;
  issuePrice?: string;
  issuePriceChangePercentage?: string;
  marketType: string;
  catalog: string;
  trend: Trend;
  hasLiveQuote: boolean;
  fund?: FundFigures;
  /** Plain decimal texts, by the names in `quoteMetrics`. */
  metrics?: Record<string, string>;
}

export const EMPTY_QUOTE: SecurityQuote = Object.freeze({
  name: '',
  price: '',
  percent: '',
  change: '',
  priceNum: null,
  changeNum: null,
  percentNum: null,
  preClose: '',
  open: '',
  high: '',
  low: '',
  volume: '',
  turnover: '',
  turnoverRate: '',
  deltaVolume: '',
  statusText: '',
  quoteTimeText: '',
  marketType: '',
  catalog: '',
  trend: 'flat',
  hasLiveQuote: false,
});
