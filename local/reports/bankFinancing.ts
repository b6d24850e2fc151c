/*
 * Answers the report commands about bank products, each under its id. Every report goes through
 * one wrapper that finds the product by its code and gives no rows for an unknown one. Performance
 * is computed from the product's net values and compared with products of equal risk; holdings are
 * made up from chance, keyed by product, asset and date. The reports on holdings take their dates
 * from the quarters that the net values cover, so these must be in order of date and not empty.
 */
import { type BankProduct, bankProducts, findBankProduct } from '../market/bankProducts';
import { netValuesOf, PERIOD_DAYS, returnOver } from '../market/bankReturns';
import { chance } from '../market/chance';
import type { Report, Reports } from './Report';

/** These reports are read by place: nothing stands where they say nothing. */
const placed = (values: Record<number, unknown>, count = 33) =>
  Object.fromEntries(Array.from({ length: count }, (_, place) => [`Column${place}`, values[place] ?? '']));

const about =
  (rowsOf: (product: BankProduct, parameters: Record<string, string>) => Record<string, unknown>[]): Report =>
  (parameters) => {
    const product = findBankProduct(parameters.zoltcode);
    return product ? rowsOf(product, parameters) : [];
  };

/**
 * Leaves out products without a figure instead of counting them as 0: 2, null and 4 average 3.
 * With no figure at all the answer is null, which placed turns into an empty column.
 */
const average = (values: (number | null)[]) => {
  const found = values.filter((value) => value !== null);
  return found.length ? found.reduce((sum, value) => sum + value, 0) / found.length : null;
};

/** Products of the same risk, which is what one compares with. */
const peersOf = ({ risk }: BankProduct) => bankProducts.filter((other) => other.risk === risk).slice(0, 12);

type OfProduct = (product: BankProduct) => number | null;
/**
 * The product itself can be among its peers, since peersOf takes the first twelve of its risk.
 */
const amongPeers = (product: BankProduct, figure: OfProduct) => average(peersOf(product).map(figure));

const over =
  (period: keyof typeof PERIOD_DAYS): OfProduct =>
  (product) =>
    returnOver(product, PERIOD_DAYS[period]);
const sinceStart: OfProduct = (product) => returnOver(product);

/**
 * Places in the row of the net value table. Those not listed, such as 8 and 10 to 12, stay empty.
 */
const periods: [place: number, OfProduct][] = [
  [3, over('3M')],
  [4, over('6M')],
  [5, over('1Y')],
  [6, over('2Y')],
  [7, over('3Y')],
  [9, sinceStart],
  [13, over('1M')],
  [14, over('1W')],
];

function yearReturn(product: BankProduct, year: string): number | null {
  const values = netValuesOf(product);
  const inYear = values.filter(({ date }) => date.startsWith(year));
  if (!inYear.length) return null;
  // Counts from the last value of the year before, so that the step over New Year isn't lost: 1.02
  // in December and 1.05 at the end give 2.94 percent. In the product's first year there is none
  // before, and its own first value serves.
  const before = values[Math.max(0, values.indexOf(inYear[0]) - 1)];
  return (inYear[inYear.length - 1].value / before.value - 1) * 100;
}

const lastOf = <Item>(items: readonly Item[]) => items[items.length - 1];

/** The ends of the quarters that are over, newest last. */
function reportDates(product: BankProduct): string[] {
  // Year and quarter from 0 to 3: 20250814 gives 20252, which becomes 20250930 below.
  const quarter = (date: string) => `${date.slice(0, 4)}${Math.floor((Number(date.slice(4, 6)) - 1) / 3)}`;
  // The quarter of the latest value is left out as not yet over, so a product whose values lie
  // within one quarter has no report dates.
  const present = quarter(lastOf(netValuesOf(product)).date);
  const quarters = [...new Set(netValuesOf(product).map(({ date }) => quarter(date)))];
  return quarters
    .filter((name) => name !== present)
    .map((name) => name.slice(0, 4) + ['0331', '0630', '0930', '1231'][Number(name[4])]);
}

/** The reports of these days; of a day still to come, the latest one. */
const datesFor = (product: BankProduct, wanted = '') => {
  const known = reportDates(product);
  // A date that isn't known, or no date at all, stands for the latest report. Filtering the known
  // dates afterwards keeps them in order and drops repeats: two unknown dates give one report.
  const found = wanted.split(',').map((date) => (known.includes(date) ? date : lastOf(known)));
  return known.filter((date) => found.includes(date));
};

const assets = [
  '25国开10',
  '24农发清发02',
  '同业存单招行018',
  '23附息国债15',
  '信托计划安泰1号',
  '26中化债01',
];
/**
 * Goes with the assets by place; both lists must keep the same length and order.
 */
const kinds = ['债券', '债券', '同业存单', '债券', '非标资产', '债券'];

/**
 * Largest share first, which the top holdings rely on when they cut the list. The amount is the
 * share of the product's scale: 7.5 percent of 5000 is 375.
 */
const holdingsAt = (product: BankProduct, date: string) =>
  assets
    .map((name, place) => ({
      name,
      kind: kinds[place],
      ratio: 2 + 10 * chance(`${product.code} ${name} ${date}`),
    }))
    .sort((one, other) => other.ratio - one.ratio)
    .map((holding) => ({ ...holding, amount: Math.round((product.scale * holding.ratio) / 100) }));

/** Products that banks sell. */
export const reports: Reports = {
  'Fund.BankFinancing.BankFinancingBasicInfo21': about((product) => {
    const { date, value } = lastOf(netValuesOf(product));
    return [
      placed({
        7: date,
        8: value,
        14: product.benchmark,
        15: product.pattern,
        31: product.currency,
        32: product.issuer.name,
      }),
    ];
  }),
  'Fund.BankFinancing.BankFinancingNetTable21': about((product) => {
    // Both rows go through the same periods and differ only in how a figure is read, so their
    // columns match.
    const row = (kind: string, read: (figure: OfProduct) => number | null) =>
      placed({ 0: kind, ...Object.fromEntries(periods.map(([place, figure]) => [place, read(figure)])) }, 15);
    return [
      row('sametype', (figure) => amongPeers(product, figure)),
      row('product', (figure) => figure(product)),
    ];
  }),
  'Kv9_2.BankFinancing.BaseInfo.BankFinancingProductIntroduction21': about((product, { lan }) => [
    placed({
      0: `Z70002${product.code.slice(2, 8)}`,
      1: lan === 'en' ? product.nameEn : product.name,
      2: `${product.issuer.name}${product.name}理财产品`,
      6: product.name,
      7: '中国工商银行股份有限公司',
      12: netValuesOf(product)[0].date,
      13: product.pattern === '封闭型' ? '20281229' : '65535',
      14: product.term,
      16: product.currency,
      26: product.scale,
    }),
  ]),
  'Kv9_2.BankFinancing.BaseInfo.BFInvestInfo21': about(() => [
    placed(
      {
        2: '本产品主要投资于货币市场工具、债券、同业存单、债券型证券投资基金以及符合监管要求的非标准化债权类资产。其中固定收益类资产的比例不低于80%，权益类资产及商品和金融衍生品类资产的比例合计不超过20%。产品管理人将根据市场情况，在前述范围内调整各类资产的比例，并在调整前按约定披露信息。',
      },
      3,
    ),
  ]),
  'Fund.BankFinancing.BFAnnualReturn21': about((product) =>
    [...new Set(netValuesOf(product).map(({ date }) => date.slice(0, 4)))].flatMap((year) => [
      { kind: 'product', name: product.name, year, value: yearReturn(product, year) },
      {
        kind: 'sametype',
        name: '同类平均',
        year,
        value: amongPeers(product, (other) => yearReturn(other, year)),
      },
    ]),
  ),
  'Kv5.BankFinancing.BankProductAssetAllocation21': about((product, { reportdate }) => {
    // Of several dates asked for, only the newest is answered.
    const [date] = datesFor(product, reportdate).slice(-1);
    const bonds = 45 + Math.round(20 * chance(`${product.code} bonds`));
    // Each column of shares adds up to 100 whatever the bonds are, as cash takes the rest: with 50
    // for bonds, 50, 12, 20, 18 and 0 before, and 65, 16, 0, 19 and 0 after. Bonds above 68 would
    // make cash negative.
    const classes: [string, number, number][] = [
      ['债券', bonds, bonds + 15],
      ['同业存单', 12, 16],
      ['公募基金', 20, 0],
      ['现金及银行存款', 80 - bonds - 12, 69 - bonds],
      ['权益类资产', 0, 0],
    ];
    return date
      ? classes.map(([name, before, after]) => placed({ 0: name, 2: before, 4: after, 8: date }, 9))
      : [];
  }),
  'Kv9_2.BankFinancing.BankFinancingHoldScale21': about((product, { reportdates }) =>
    datesFor(product, reportdates).flatMap((date) =>
      holdingsAt(product, date).map(({ name, amount }) => ({ date, name, amount })),
    ),
  ),
  'Fund.BankFinancing.BFHeavHeldSubject22': about((product, { reportdate }) => {
    const [date] = datesFor(product, reportdate).slice(-1);
    return holdingsAt(product, date).map(({ name, kind, amount, ratio }) => ({
      date,
      name,
      kind,
      amount,
      ratio,
    }));
  }),
  'Kv9_2.BankFinancing.BankFinancingHoldTop21': about((product, { topn }) => {
    // Takes the last two quarters that are over, the older one first; the product needs at least
    // two.
    const [before, date] = reportDates(product).slice(-2);
    const earlier = holdingsAt(product, before);
    // Without a number in topn the cut is empty and no rows come back. The change in place 5 is
    // matched by name, because an asset may rank differently in the two quarters: from 300 to 375
    // gives 75.
    return holdingsAt(product, date)
      .slice(0, Number(topn))
      .map(({ name, amount, ratio }) =>
        placed(
          {
            0: date,
            2: name,
            3: amount,
            4: ratio,
            5: amount - (earlier.find((holding) => holding.name === name)?.amount ?? 0),
            6: before,
          },
          7,
        ),
      );
  }),
  'Fund.BankFinancing.BankFinancingNetChart22': about((product, { startdate, enddate }) => {
    // A peer at least as old as the product, so that its line doesn't start later; if there is
    // none, the product is compared with itself.
    const [peer = product] = peersOf(product).filter(
      (other) => other !== product && other.age >= product.age,
    );
    const lineOf = (kind: string, name: string, from: BankProduct) => {
      // Dates are compared as texts, which works because year, month and day stand in that order
      // with fixed widths. If either end is missing, no value passes.
      const values = netValuesOf(from).filter(({ date }) => date >= startdate && date <= enddate);
      // Percent since the first value within the range, so each line starts at 0 there: 1.02 and
      // then 1.05 give 0 and 2.94.
      return values.map(({ date, value }) => ({
        kind,
        name,
        date,
        value: (value / values[0].value - 1) * 100,
      }));
    };
    const own = lineOf('product', product.name, product);
    const since = own[0]?.date ?? '';
    // Peer values from before the product's first day in the range are dropped, so the lines begin
    // together.
    return own.concat(lineOf('sametype', '同类理财指数', peer).filter(({ date }) => date >= since));
  }),
};
