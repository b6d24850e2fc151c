import dayjs from 'dayjs';
import { DEFAULT_PORTFOLIO_CURRENCY, type Portfolio } from './portfolioRecords';

/** The whole mainland market. */
const DEFAULT_BENCHMARK = '881001.QZ';

/** What the service is asked to tell with the distribution by kinds of assets. */
const CATEGORY_INDICATOR_FIELDS = (
  'DetSetCurrency DetEPrice DetEUD DetEUDRate DetEHoldQty DetEAmount DetEWeight DetEYield DetEHQTime DetECashB ' +
  'DetEFloatIncome DetECADFltIncome DetEFloatYield DetERealized DetENetCashB DetENetAmount DetEInterIncome ' +
  'DetEBPrice DetESPrice DetTransToRptERate DetLongShtName DetSubjectCode DetOrgClsCode DetLongSht DetClsName ' +
  'DetAssetCode DetAssetName DetHoldingCount DetSuspend DetECeMultiplier DetEYAmount DetEYCashB DetEYRealized ' +
  'DetEYInterIncome DetERate DetEDayAccurInterest DetEYNetRealized DetENetPrice DetEYRate DetDurInterestIncome ' +
  'DetEYNetAmount DetEYNetCashB'
).split(' ');

export const todayYmd = (): string => dayjs().format('YYYYMMDD');

export function portfolioDateRange({ startDate, endDate, currency }: Portfolio) {
  const today = todayYmd();
  return {
    startDate: startDate ?? endDate ?? today,
    endDate: today,
    currency: currency || DEFAULT_PORTFOLIO_CURRENCY,
  };
}

/** Also the whole request for style factors. */
export function buildPortfolioRequestBase(portfolio: Portfolio) {
  const { id } = portfolio;
  return { productId: Number.isSafeInteger(Number(id)) ? Number(id) : id, ...portfolioDateRange(portfolio) };
}

const benchmarksOf = ({ benchmark }: Portfolio) => ({ benchmarks: benchmark || DEFAULT_BENCHMARK });

export const buildPerformanceRequest = (portfolio: Portfolio) => ({
  ...buildPortfolioRequestBase(portfolio),
  ...benchmarksOf(portfolio),
  classifyType: 1,
  classifyCode: 1,
  realDateType: '0',
  viewCode: '0',
  holdThroughType: 0,
  clientType: 'P',
  filterBalancer: 0,
});

export const buildHoldingReportRequest = (portfolio: Portfolio) => ({
  ...buildPortfolioRequestBase(portfolio),
  classifyType: 1,
  classifyCode: 1,
  holdThroughType: 0,
  clientType: 'P',
  filterBalancer: 0,
});

export function buildDistributionRequest(portfolio: Portfolio, kind: 'industry' | 'category' = 'industry') {
  const base = { ...buildPortfolioRequestBase(portfolio), ...benchmarksOf(portfolio) };
  if (kind === 'industry') return { ...base, classifyCode: 101, classifyType: 1 };
  return {
    ...base,
    classifyCode: '1',
    returnRateType: '2',
    realDateType: '0',
    viewCode: '1',
    holdThroughType: 0,
    displayMode: 5,
    indicatorID: CATEGORY_INDICATOR_FIELDS,
    classifyType: 1,
    realTimeFundVal: 1,
    clientType: 'P',
    filterBalancer: 0,
  };
}

interface NewHoldings {
  currency: string;
  cash?: number;
  rows: readonly { code: string; name: string; quantity: number; cost: number }[];
  /** YYYYMMDD. */
  changeDate: string;
}

/** What a new portfolio holds, its cash first. */
export function buildHoldingChangeRows({ currency, cash = 0, rows, changeDate }: NewHoldings) {
  const line = (code: string, name: string, quantity: number, total: number) => ({
    PortfolioChangeDate: changeDate,
    PortfolioSymbolID: code,
    PortfolioSymbolName: name,
    PortfolioSymbolQty: Number(quantity).toFixed(2),
    Rate: '1.000000',
    // Without the crumbs that multiplying leaves behind.
    PortfolioSymbolTotalPrice: Number(total.toFixed(6)),
    Realized: 0,
    InterestIncome: 0,
    LongShort: 1,
    HedgeFlag: 1,
    AssetClsCode: 3203,
  });
  return [
    ...(cash > 0 ? [line(currency, currency, cash, cash)] : []),
    ...rows.map(({ code, name, quantity, cost }) => line(code, name, quantity, quantity * cost)),
  ];
}

interface HoldingFlow {
  code: string;
  name: string;
  quantity: number;
  price: number;
  side?: 'buy' | 'sell';
  /** A trade moves cash, a transfer doesn't. */
  mode?: 'trade' | 'transfer';
}

export function buildHoldingFlowRow({
  code,
  name,
  quantity,
  price,
  side = 'buy',
  mode = 'transfer',
}: HoldingFlow) {
  const size = Math.abs(Number(quantity));
  return {
    PortfolioSymbolID: code,
    PortfolioSymbolName: name,
    PortfolioSymbolQty: side === 'sell' ? -size : size,
    PortfolioSymbolPrice: Number(price),
    AssetClsCode: 3203,
    LongShort: 1,
    HedgeFlag: 1,
    FlowType: mode === 'trade' ? 1 : 2,
    Rate: 1,
  };
}
