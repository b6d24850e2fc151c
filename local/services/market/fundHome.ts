/*
 * Answers the fund house's part of the market home: index cards, a page of modules, and the return
 * and chart of one security. Requests pass through known, which checks the headers and wraps the
 * handler's result in a message body. The figures start from closesOf, a run of past closes with
 * the current quote at its end; percent turns closes into changes, and thinned cuts a line down
 * for drawing.
 */
import { pastDays } from '../../market/history';
import { quoteOf } from '../../market/prices';
import { findSecurity, securities, type Security } from '../../market/securities';
import { dateText, tradingDay } from '../../market/sessions';
import { Reply, signedIn, type Handler, type Service } from '../../service';

/**
 * Trading days counted as one year.
 */
const YEAR = 250;

/** Like the real one it reads its own headers: the session, and its first letters as a second proof. */
const known = (source: string, handler: (body: Record<string, unknown>) => unknown): Handler =>
  signedIn(({ headers, body }) => {
    const session = headers.authorization ?? '';
    // The second header must repeat the first eight characters of the session. For a session
    // shorter than that it must be present and empty; leaving it out doesn't match.
    const isProven = headers['x-csrf'] === (session.length < 8 ? '' : session.slice(0, 8));
    if (!session || !isProven || headers['x-request-source'] !== source)
      return new Reply(403, { message: 'Not signed in to the fund service.' });
    return { resultCode: '200', messageBody: handler(Object(body) as Record<string, unknown>) };
  });

/**
 * Holds up to days + 1 closes, oldest first, and fewer when the history is short. The quote at the
 * end means that the list is never empty, so its first entry can serve as a base.
 */
const closesOf = (security: Security, days: number) => [
  ...pastDays(security)
    .slice(-days)
    .map(({ close }) => close),
  quoteOf(security).close,
];

/**
 * Change in percent, rounded to two decimals: from 80 to 90 is 0.125, so 1250 / 100 = 12.5.
 */
const percent = (now: number, then: number) => Math.round((now / then - 1) * 1e4) / 100;

function ratesOf(security: Security, days: number): number[] {
  const closes = closesOf(security, days);
  // Everything is measured against the first close, so the line starts at 0.
  return closes.map((close) => percent(close, closes[0]));
}

/** Every so many days, so that a small line has few points. */
const thinned = <Entry>(entries: Entry[], step: number) =>
  entries.filter((_, index) => (entries.length - 1 - index) % step === 0);

const indices = securities.filter(({ kind }) => kind === 'fundindex');
/**
 * Later code takes funds by their place in this list, up to funds[5], so the order of the
 * securities decides who is shown and at least six funds must exist.
 */
const funds = securities.filter(({ kind }) => kind === 'fund');

function fundRelation(fund: Security) {
  // With a full year there are 251 closes. Thinning by 10 counts from the end, so it keeps 26 of
  // them, the newest and the oldest included.
  const closes = closesOf(fund, YEAR);
  return {
    targetName: fund.name,
    targetCode: fund.code,
    targetDesc: `ART${fund.code.slice(0, 6)}`,
    chartData: thinned(closes, 10).map((accValue) => ({ accValue })),
    extraInfo: JSON.stringify([
      { columnName: '近一年', columnData: String(percent(closes[closes.length - 1], closes[0])) },
      {
        columnName: '近三月',
        columnData: String(percent(closes[closes.length - 1], closes[closes.length - 60])),
      },
      { columnName: '优选', columnData: '长期业绩稳健，回撤控制良好' },
      { columnName: '投研观点', columnData: `${fund.name}近况点评` },
    ]),
  };
}

/**
 * Chosen at load; funds[4] has to be there by then, because modules reads its name and closes
 * later.
 */
const managers = [
  { targetName: '林志远', targetCode: 'M1001', targetIntro: '从业15年，擅长均衡成长', fund: funds[1] },
  { targetName: '周晓岚', targetCode: 'M1002', targetIntro: '从业12年，深耕医疗健康', fund: funds[4] },
];

/**
 * A function and not a constant, so the percentages are worked out from the quotes at the time of
 * each request.
 */
const modules = () => [
  { moduleType: '1006014', moduleTitle: '搜索', relationList: [] },
  {
    moduleType: '1006005',
    moduleTitle: '季度优选',
    moduleIntro: '每季度更新的权益基金组合',
    moduleObj: JSON.stringify({ defaultIndex: '885000.QZ', basicIndex: '885001.QZ' }),
    relationList: funds.slice(0, 2).map(fundRelation),
  },
  {
    moduleType: '1006001',
    moduleTitle: '稳健之选',
    moduleIntro: '波动更小的选择',
    relationList: [fundRelation(funds[5])],
  },
  {
    moduleType: '1006017',
    moduleTitle: '明星基金经理',
    moduleIntro: '看看他们管得怎么样',
    relationList: managers.map(({ fund, ...manager }) => ({
      ...manager,
      productName: fund.name,
      extraInfo: JSON.stringify([
        { columnName: '近一年', columnData: String(percent(quoteOf(fund).close, closesOf(fund, YEAR)[0])) },
      ]),
    })),
  },
];

/** Five years, as the page asks; never more than there are. */
const DAYS = 5 * YEAR;

function chartOf({ zoltCode }: Record<string, unknown>) {
  const security = findSecurity(String(zoltCode));
  if (!security) return [];
  const rates = ratesOf(security, DAYS);
  // Dates are counted back from the end: the last rate belongs to tradingDay(0), the one before it
  // to tradingDay(1). The pattern sets a hyphen after the year and the month and leaves the day,
  // so 20260305 becomes 2026-03-05.
  const points = rates.map((increaseRate, index) => ({
    chartDate: dateText(tradingDay(rates.length - 1 - index)).replace(/(\d{4})(\d\d)/, '$1-$2-'),
    increaseRate,
  }));
  return thinned(points, 10);
}

function returnOf({ zoltCode }: Record<string, unknown>) {
  const security = findSecurity(String(zoltCode));
  if (!security) return {};
  const closes = closesOf(security, DAYS);
  let [highest, deepest] = [closes[0], 0];
  // Finds the deepest fall from an earlier high in one pass. For 100, 120, 90, 110 the high is 120
  // and the deepest fall -25, while the change over the whole span is 10. The high must be raised
  // before the fall is measured, so a new high counts as 0; a line that doesn't fall ends with 0.
  for (const close of closes) {
    highest = Math.max(highest, close);
    deepest = Math.min(deepest, percent(close, highest));
  }
  return { intervalChange: percent(closes[closes.length - 1], closes[0]), riskMaxdown: deepest };
}

/** What the fund house shows on the market home. */
export const service: Service = {
  routes: {
    'POST /zfgft/fundoperation/product-config/a1b1-index/list': known('zolt-stock', () =>
      indices.slice(0, 6).map((index) => {
        // The last point survives the thinning, so the figure shown beside the line is the change
        // over the whole span.
        const line = thinned(ratesOf(index, YEAR), 10);
        return {
          indexName: index.name,
          indexCode: index.code,
          indexBenifit: String(line[line.length - 1]),
          chartData: line.map((increaseRate) => ({ increaseRate })),
        };
      }),
    ),
    'POST /zfgft/fundoperation/pageCustom/module/list': known('zolt-stock', ({ pageCode }) =>
      pageCode === 'qarn-home' ? modules() : [],
    ),
    'POST /zfgft/jfire/rest/fund-page/index-return': known('qarn-app', returnOf),
    'POST /zfgft/jfire/rest/fund-page/chart': known('qarn-app', chartOf),
  },
};
