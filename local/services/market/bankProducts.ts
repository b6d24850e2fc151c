/*
 * Answers a service with a single route, whose form field holds JSON with a list of calls, and
 * gives one result per call in the same order. valueOf chooses by method name: report commands are
 * parsed into parameters and become a page of products or a list of issuers, while other methods
 * give sales banks, fees or sale terms. The column table serves filtering, sorting and output
 * alike, so a column added there works in all three. An error thrown by one call turns the whole
 * request into a 400.
 */
import {
  type BankProduct,
  bankProducts,
  findBankProduct,
  issuers,
  salesBanks,
} from '../../market/bankProducts';
import { netValuesOf, PERIOD_DAYS, returnOver } from '../../market/bankReturns';
import { Reply, signedIn, type Service } from '../../service';

type Row = Record<string, unknown>;

/** Columns as a command names them, with what a product says there. */
const columns: Record<string, (product: BankProduct) => unknown> = {
  ZoltCode: ({ code }) => code,
  ProductName: ({ name }) => name,
  ProductNameEN: ({ nameEn }) => nameEn,
  Issuer: ({ issuer }) => issuer.name,
  IssuerId: ({ issuer }) => issuer.id,
  Return1M: (product) => returnOver(product, PERIOD_DAYS['1M']),
  Return3M: (product) => returnOver(product, PERIOD_DAYS['3M']),
  Return6M: (product) => returnOver(product, PERIOD_DAYS['6M']),
  Return1Y: (product) => returnOver(product, PERIOD_DAYS['1Y']),
  RiskLevelCode: ({ risk }) => risk,
  Bench: ({ benchmark }) => benchmark,
  // A benchmark that starts with a digit reads the same in both languages and is passed on; one
  // that starts with words is replaced by a fixed English phrase.
  BenchEN: ({ benchmark }) => (/^\d/.test(benchmark) ? benchmark : 'Bond index return'),
  SetupDate: (product) => written(netValuesOf(product)[0].date),
  ExpiryDate: ({ pattern }) => (pattern === '封闭型' ? '2028-12-29' : ''),
  RaisingStartDate: () => '2026-03-02T00:00:00',
  RaisingEndDate: () => '2026-03-15T00:00:00',
  PeriodLimitType: ({ term }) => term,
  PeriodLimitTypeEN: ({ termEn }) => termEn,
  CurrencyType: ({ currency }) => currency,
  ProductDeadline: ({ term }) => term,
  ProductDeadlineEN: ({ termEn }) => termEn,
  LatestScale: ({ scale }) => scale,
  OperatePatternNew: ({ pattern }) => pattern,
  ProductStatus: () => '在售',
  SalesAgency: ({ agencies }) => agencies,
};

/**
 * Parameters of a command that narrow the list. The names are compared here with exact case, as
 * the command spells them, whereas columnOf ignores case; that is how RisklevelCode finds the
 * column RiskLevelCode.
 */
const filters = new Set(
  'RisklevelCode PeriodLimitType IssuerId SalesAgency ProductStatus OperatePatternNew CurrencyType'.split(
    ' ',
  ),
);
/**
 * Turns 20260302 into 2026-03-02; text without eight digits in a row comes back unchanged.
 */
const written = (date: string) => date.replace(/(\d{4})(\d\d)(\d\d)/, '$1-$2-$3');

/** "name=[value]" and "name=value"; a value may be empty. */
const parametersOf = (command: string) =>
  new Map(
    [...command.matchAll(/(\w+)=(?:\[([^\]]*)\]|(\S*))/g)].map(([, name, listed, plain]) => [
      name,
      listed ?? plain,
    ]),
  );

const columnOf = (name: string) =>
  Object.entries(columns).find(([column]) => column.toLowerCase() === name.toLowerCase())?.[1];

function matches(product: BankProduct, name: string, wanted: string): boolean {
  const read = columnOf(name);
  if (!read) throw new Error(`Unknown filter: ${name}`);
  // A column may hold one value or a list, and flat makes a list of both. Everything is compared
  // as text, so a numeric risk level matches the digits in the command.
  const values = [read(product)].flat().map(String);
  return wanted.split(',').some((value) => values.includes(value));
}

function productsFor(parameters: Map<string, string>): Row[] {
  const text = (name: string) => parameters.get(name) ?? '';
  // A filter with an empty value is left out, so it lets every product through instead of matching
  // none.
  const wanted = [...parameters].filter(([name, value]) => filters.has(name) && value);
  // Both ends are needed: "10~50" gives 10 and 50, but "10" alone leaves the upper end undefined,
  // and no scale passes that comparison. Without the parameter the range is open.
  const [least, most] = text('LatestScale') ? text('LatestScale').split('~').map(Number) : [0, Infinity];
  // Only the column name before "=" is used. Whatever direction follows it, the order is from
  // highest to lowest.
  const [sortedBy] = text('sort').split('=');
  const sortKey = columnOf(sortedBy);
  const shown = text('showcolumnname').split(',');
  const unknown = shown.find((name) => !columnOf(name));
  if (!sortKey || unknown) throw new Error(`Unknown column: ${unknown ?? sortedBy}`);
  const size = Number(text('pagesize'));
  // A product with null or undefined in the sort column counts as minus infinity and so goes to
  // the end.
  const figure = (product: BankProduct) => Number(sortKey(product) ?? -Infinity);
  // The filters come first and make a new array, so the sort, which works in place, leaves the
  // shared bankProducts in its order. Pages count from 1: with a size of 20, page 2 is the slice
  // from 20 to 40.
  return bankProducts
    .filter((product) => wanted.every(([name, value]) => matches(product, name, value)))
    .filter(({ scale }) => scale >= least && scale <= most)
    .sort((one, other) => figure(other) - figure(one))
    .slice(size * (Number(text('pageno')) - 1), size * Number(text('pageno')))
    .map((product) => Object.fromEntries(shown.map((name) => [name, columnOf(name)!(product)])));
}

const issuersFor = (parameters: Map<string, string>): Row[] =>
  issuers
    .slice(0, Number(parameters.get('pagesize')))
    .map(({ id, name, nameEn }) => ({ IssuerId: id, Issuer: name, IssuerEN: nameEn }));

function feesOf(product: BankProduct): Row {
  // The last digit of the risk code sets the fees. A code ending in 3 gives a management fee of
  // about 0.3 and a profit share of 20; one ending in 2 gives 0.2 and no share.
  const step = product.risk % 10;
  return {
    _purchaseFeeRate: 0,
    _managementFee: 0.1 * step,
    _overBenchmarkProfit: step > 2 ? 20 : 0,
    _custodianFee: 0.02,
    _distributionFee: 0.2,
  };
}

const salesOf = (product: BankProduct): Row => ({
  OperatePattern: product.pattern,
  IsRollingIssue: '否',
  RaisingStartDate: '2026-03-02',
  RaisingEndDate: '2026-03-15',
  PurchaseStartTime: '09:00',
  PurchaseEndTime: '17:00',
  PurchaseAmount: 10_000,
  MinPurchasedChangeUnit: 1,
  SaleRegion: '全国',
  SaleObject: '个人投资者',
  RaisingScaleUpperLimit: 50,
  RaisingScaleLowerLimit: 0,
  SetupDate: written(netValuesOf(product)[0].date),
  ExpirationDate: product.pattern === '封闭型' ? '2028-12-29' : '',
  PurchaseRedemptionTerms:
    '产品存续期内，投资者可于开放日的交易时间内提交申购或赎回申请，以当日净值确认份额。',
});

interface Invoke {
  Name?: string;
  Parameters?: Record<string, unknown>;
  DisableCache?: unknown;
}

function valueOf({ Name, Parameters = {}, DisableCache }: Invoke): unknown {
  // The caller must send false outright; leaving the field out fails just as true does.
  if (DisableCache !== false) throw new Error('DisableCache is missing');
  // Looked up before the method is known, so it also runs for calls that name no product. Just the
  // two picker cases that need one use the result, and they answer with an empty list or null when
  // nothing is found.
  const product = findBankProduct(Parameters.zoltCode);
  switch (Name) {
    case 'Common.SchedulePicker.QueryReport': {
      const parameters = parametersOf(String(Parameters.command));
      const name = parameters.get('name') ?? parameters.get('Name');
      if (name !== 'BankFinancing' && name !== 'BankSubCompany') throw new Error(`Unknown report: ${name}`);
      return { Object: name === 'BankFinancing' ? productsFor(parameters) : issuersFor(parameters) };
    }
    case 'BankFinanceSalesCalendar.BFPopularAgencyStatisticByDistPicker':
    case 'BankProduct.BFAgencyStatisticByDistPicker.GetRecsList':
      return salesBanks.map(({ code, name }) => ({ _Code: code, _Name: name }));
    case 'Kv9.BankFinancing.BFBasicInfoPicker':
      return product ? [feesOf(product)] : [];
    case 'Kv9.BankFinancing.BFSaleInfoPicker.Get':
      return product ? { Object: [salesOf(product)] } : null;
    default:
      throw new Error(`Unknown method: ${Name}`);
  }
}

/** The banks' own service of what they sell. */
export const service: Service = {
  routes: {
    'POST /FundInfraWeb/Service': signedIn(({ body }) => {
      try {
        // The body is form-encoded with the JSON in Content. Without that field JSON.parse gets an
        // empty text and throws, which ends in the 400 below.
        const { Invokes } = JSON.parse(new URLSearchParams(String(body)).get('Content') ?? '') as {
          Invokes: Invoke[];
        };
        return { State: 0, Results: Invokes.map((invoke) => ({ State: 0, Value: valueOf(invoke) })) };
      } catch (error) {
        return new Reply(400, { State: 1, Message: String(error), Results: [] });
      }
    }),
  },
};
