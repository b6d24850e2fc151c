/*
 * Keeps the users' portfolios in memory and answers requests to list, change and value them. Paths
 * about one portfolio go through ofPortfolio, which finds it and checks its owner; those that show
 * figures go on through ofValuation, which has the ledger valued in the requested currency and
 * hands the result to a function that makes rows. Changes go to the portfolio's ledger, and the
 * choice of cash rule decides which kind of flow it accepts. A reset puts back the two seeded
 * portfolios.
 */
import { chance } from '../../market/chance';
import { isCurrency } from '../../market/currencies';
import { Ledger, type Valuation } from '../../market/Ledger';
import { findSecurity, type Security } from '../../market/securities';
import { type Call, signedIn, type Service } from '../../service';
import { users, type User } from '../../world';

interface Portfolio {
  id: number;
  /**
   * The userid of its user; lookups compare it, so that nobody reaches another user's portfolio.
   */
  owner: string;
  name: string;
  /**
   * The first day as eight digits, year first, such as 20250102.
   */
  since: string;
  /** Whether trades move its cash; undefined until its owner has chosen. */
  calcCashFlag?: boolean;
  ledger: Ledger;
}

/** Codes, quantities and what was paid for each share. */
const HOLDINGS: [code: string, quantity: number, cost: number][] = [
  ['601318.SH', 12345, 54.2],
  ['600519.SH', 300, 1512.5],
  ['300750.SZ', 1200, 236.8],
  ['600036.SH', 8000, 36.4],
  ['002594.SZ', 2000, 98.6],
  ['601899.SH', 15000, 17.3],
  ['688981.SH', 1500, 92.1],
  ['002714.SZ', 4000, 48.9],
  ['510300.SH', 50000, 4.12],
  ['0700.HK', 600, 512],
  ['9988.HK', 1500, 118.4],
  ['NVDA.O', 200, 141.2],
];

let portfolios: Portfolio[] = [];
/**
 * Counts portfolios created since the last seed, not those that exist. A deletion leaves it alone,
 * so an id is not handed out twice between resets.
 */
let count = 0;

function create({ userid }: User, name: string, since = today()): Portfolio {
  count += 1;
  const portfolio = { id: 8100 + count, owner: userid, name, since, ledger: new Ledger() };
  portfolios.push(portfolio);
  return portfolio;
}

function today(): string {
  const date = new Date();
  // The sum keeps the zeros of short months and days: 3 June 2025 is 20250000 + 600 + 3, so
  // "20250603". The date is in local time.
  return String(date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate());
}

/**
 * Starting the count again gives the seeded portfolios the same ids after each reset, 8101 and
 * 8102.
 */
function seed(): void {
  portfolios = [];
  count = 0;
  const { ledger } = create(users[0], '核心持仓', '20250102');
  ledger.cash = 500_000;
  for (const [code, quantity, cost] of HOLDINGS) {
    const security = findSecurity(code);
    // The ledger takes what was paid in total, not per share: 300 at 1512.5 go in as 453750.
    if (security) ledger.hold(security, quantity, quantity * cost);
  }
  create(users[0], '现金组合', '20250603').ledger.cash = 200_000;
}
// Has to stay below HOLDINGS, portfolios and count, which it uses as soon as the module loads.
seed();

/** Somebody's first one with anything in it, in yuan. */
export function mainPortfolio(userId: string): { name: string; value: Valuation } | undefined {
  const own = portfolios.filter(({ owner }) => owner === userId);
  const valued = own.map(({ name, ledger }) => ({ name, value: ledger.valueIn('CNY') }));
  // Without any positions the first portfolio serves, even if it holds just cash; a user with no
  // portfolio gets undefined.
  return valued.find(({ value }) => value.positions.length) ?? valued[0];
}

const done = (data: unknown) => ({ code: 0, success: true, message: '', data });
const refused = (message: string) => ({ code: 400, success: false, message });

type Row = Record<string, unknown>;

/** For paths that name a portfolio of the user, in the body or in the query. */
const ofPortfolio = (answer: (portfolio: Portfolio, call: Call) => unknown) =>
  signedIn((call, { userid }) => {
    // A body that is a list of rows names no portfolio, so the id then comes from the query. With
    // no id at all the number is 0, which matches none, as ids start at 8101.
    const { productId, portfolioId } = Object(call.body) as Row;
    const id = Number(productId ?? portfolioId ?? call.query.get('portfolioId'));
    // Another user's portfolio gets the same refusal as one that does not exist.
    const portfolio = portfolios.find((one) => one.id === id && one.owner === userid);
    return portfolio ? answer(portfolio, call) : refused('没有这个组合');
  });

const ofValuation = (answer: (valuation: Valuation, body: Row) => unknown) =>
  ofPortfolio(({ ledger }, { body }) => {
    // The currency is checked before the ledger sees it; the other fields go on to the function
    // that makes the rows.
    const { currency, ...rest } = Object(body) as Row;
    return isCurrency(currency) ? done(answer(ledger.valueIn(currency), rest)) : refused('不支持的币种');
  });

/** The service writes texts for its numbers. */
const money = (amount: number) => amount.toFixed(2);
/**
 * Shares stay fractions, not percentages: an eighth is "0.12500000".
 */
const ratio = (share: number) => share.toFixed(8);

function categoryOf({ kind }: Security): string {
  if (kind === 'hk') return '港股';
  if (kind === 'us') return '美股';
  return kind.startsWith('etf') || kind === 'fund' || kind === 'money' ? '基金' : 'A股';
}

/**
 * Takes the first sector whose code ends in ".SI"; when the lookup finds nothing, the security is
 * grouped under 其他.
 */
const industryOf = ({ sectors }: Security) =>
  findSecurity(sectors.find((code) => code.endsWith('.SI')) ?? '')?.name ?? '其他';

function reportRows({ positions, cash, cashWeight }: Valuation): Row[] {
  const rows: Row[] = positions.map((one) => ({
    DetAssetCode: one.security.code,
    DetAssetName: one.security.name,
    DetClsName: categoryOf(one.security),
    DetEPrice: String(one.price),
    DetEUDRate: ratio(one.dayChange),
    DetEUD: money(one.dayIncome),
    DetEHoldQty: String(one.quantity),
    DetEBPrice: (one.paid / one.quantity).toFixed(4),
    DetEAmount: money(one.value),
    DetEWeight: ratio(one.weight),
  }));
  const held = { DetAssetCode: 'CNY', DetAssetName: '人民币', DetClsName: '现金', DetEUD: 'nan' };
  // Cash has no price or quantity, and its day's income is the text "nan". A balance of zero gets
  // no row.
  if (cash) rows.push({ ...held, DetEAmount: money(cash), DetEWeight: ratio(cashWeight) });
  return rows;
}

function performanceRows({ total, dayIncome, floatIncome, paid, positions }: Valuation): Row[] {
  // An empty portfolio has no rows, which also keeps a total of zero out of the division below.
  if (!total) return [];
  // The day's rate is measured against the value before the day's income: a total of 10200 with
  // 200 earned gives 200 / 10000, or 0.02. If nothing was paid, as with cash alone, the yield is
  // "nan" instead of a division by zero.
  const whole = {
    pid: '',
    DetEAmount: money(total),
    DetEDayIncome: money(dayIncome),
    DetEUDRate: ratio(dayIncome / (total - dayIncome)),
    DetEFloatIncome: money(floatIncome),
    DetEFloatYield: paid ? ratio(floatIncome / paid) : 'nan',
  };
  return [
    whole,
    ...positions.map((one) => ({
      pid: '1',
      DetAssetCode: one.security.code,
      DetEFloatIncome: money(one.floatIncome),
    })),
  ];
}

const INDUSTRIES = 101;

function allocationRows({ positions, cashWeight }: Valuation, { classifyCode }: Row): Row[] {
  // Number() lets the code arrive as text too. Any other code groups by category.
  const groupOf = Number(classifyCode) === INDUSTRIES ? industryOf : categoryOf;
  const weights = new Map<string, number>();
  for (const { security, weight } of positions) {
    const group = groupOf(security);
    weights.set(group, (weights.get(group) ?? 0) + weight);
  }
  if (cashWeight) weights.set('现金', cashWeight);
  const rows = [...weights].sort((a, b) => b[1] - a[1]);
  // The line for the whole is put in front after sorting, so it stays first even when a single
  // group also weighs 1. Without groups it is left out.
  const total = rows.length ? [['全部', 1] as const] : [];
  return [...total, ...rows].map(([DetClsName, weight]) => ({
    DetClsName,
    DetAssetCode: '',
    DetEWeight: ratio(weight),
  }));
}

const FACTORS = 'Grow Profit Scale Fluidity Momentum Level Div VIX Tech AssVal'.split(' ');

function factorRows({ positions }: Valuation): Row[] {
  // Each draw is stretched from 0..1 to -1..1 and weighted by the position. Weights of 0.6 and 0.3
  // with draws of 0.75 and 0.5 give 0.6 * 0.5 + 0.3 * 0 = 0.3. Cash adds nothing.
  const exposures = FACTORS.map((factor) => [
    `DetLStF${factor}`,
    ratio(
      positions.reduce(
        (sum, { security, weight }) => sum + weight * (2 * chance(`${security.code} ${factor}`) - 1),
        0,
      ),
    ),
  ]);
  return positions.length ? [{ pid: '', DetClsName: '全部', ...Object.fromEntries(exposures) }] : [];
}

/** What a new portfolio holds: one line in its currency for the cash, one for each security. */
function changeHoldings({ ledger }: Portfolio, rows: Row[]) {
  const changes = rows.map((row) => ({
    code: String(row.PortfolioSymbolID),
    security: findSecurity(String(row.PortfolioSymbolID)),
    quantity: Number(row.PortfolioSymbolQty),
    total: Number(row.PortfolioSymbolTotalPrice),
  }));
  // Every row is checked before the first is applied, so one bad row leaves the ledger untouched.
  // The comparisons are put positively and then negated because NaN fails them and is refused as
  // well. A total of 0 passes, a quantity of 0 does not, not even for cash.
  const wrong = changes.find(
    ({ code, security, quantity, total }) => !(quantity > 0 && total >= 0 && (security || code === 'CNY')),
  );
  if (wrong) return refused(`持仓有误：${wrong.code}`);
  for (const { security, quantity, total } of changes) {
    if (security) ledger.hold(security, quantity, total);
    else ledger.cash = total;
  }
  return done(null);
}

const TRADE = 1;

function changeFlows({ ledger, calcCashFlag }: Portfolio, rows: Row[]) {
  const [row] = rows;
  const security = findSecurity(String(row?.PortfolioSymbolID));
  const [quantity, price] = [Number(row?.PortfolioSymbolQty), Number(row?.PortfolioSymbolPrice)];
  // Takes exactly one flow. The quantity may be negative, but 0 and NaN are refused.
  if (rows.length !== 1 || !security || !quantity || !(price > 0)) return refused('流水有误');
  // A flow of type TRADE needs the cash rule switched on, and any other type needs it off or not
  // yet chosen. The type must be a number; the text "1" does not count as TRADE.
  if ((row.FlowType === TRADE) !== (calcCashFlag === true)) return refused('录入方式与组合的现金规则不符');
  // The ledger returns a reason when it turns the move down, and that text goes to the user.
  const reason = ledger.move(security, quantity, price, calcCashFlag === true);
  return reason ? refused(reason) : done(null);
}

const PMS = '/api/assets/pms';
const CASH_SETTINGS = '/api/assets/usercenter/portfolio-cash-settings';
/**
 * A body that is not a list counts as no rows, and a null row becomes an empty object that the
 * checks can read.
 */
const rowsIn = ({ body }: Call): Row[] => (Array.isArray(body) ? body.map(Object) : []);

/** The portfolios of each user, valued at the market's present prices. */
export const service: Service = {
  routes: {
    [`GET ${PMS}/portfolio/list`]: signedIn((_call, { userid }) =>
      done(
        portfolios
          .filter(({ owner }) => owner === userid)
          .map(({ id, name, since }) => ({
            PortfolioID: id,
            PortfolioName: name,
            PortfolioCurrency: 'CNY',
            PortfolioBeginDate: since,
          })),
      ),
    ),
    [`POST ${PMS}/portfolio/create`]: signedIn(({ body }, user) => {
      const { portfolioName } = Object(body) as Row;
      const name = typeof portfolioName === 'string' ? portfolioName.trim() : '';
      if (!name) return refused('请输入组合名称');
      // Names are compared after trimming and within one user's portfolios; two users may use the
      // same name.
      if (portfolios.some((one) => one.owner === user.userid && one.name === name))
        return refused('组合名称已存在');
      return done({ Success: true, Result: create(user, name).id });
    }),
    [`POST ${PMS}/portfolio/delete`]: ofPortfolio((portfolio) => {
      portfolios = portfolios.filter((one) => one !== portfolio);
      return done(null);
    }),
    [`POST ${PMS}/holding/change`]: ofPortfolio((portfolio, call) => changeHoldings(portfolio, rowsIn(call))),
    [`POST ${PMS}/holding/flow-change`]: ofPortfolio((portfolio, call) =>
      changeFlows(portfolio, rowsIn(call)),
    ),
    [`POST ${PMS}/holding/report`]: ofValuation(reportRows),
    [`POST ${PMS}/indicator/performance`]: ofValuation(performanceRows),
    [`POST ${PMS}/indicator/asset-allocation`]: ofValuation(allocationRows),
    [`POST ${PMS}/indicator/factor-analysis`]: ofValuation(factorRows),
    [`GET ${CASH_SETTINGS}`]: signedIn((_call, { userid }) =>
      done(
        portfolios
          .filter(({ owner, calcCashFlag }) => owner === userid && calcCashFlag !== undefined)
          .map(({ id, calcCashFlag }) => ({ portfolioId: id, calcCashFlag })),
      ),
    ),
    [`POST ${CASH_SETTINGS}`]: ofPortfolio((portfolio, { body }) => {
      const { calcCashFlag } = Object(body) as Row;
      // Only a real boolean is accepted. Once chosen, the rule can be switched but not returned to
      // undefined, short of a reset.
      if (typeof calcCashFlag !== 'boolean') return refused('请选择现金规则');
      portfolio.calcCashFlag = calcCashFlag;
      return done(null);
    }),
  },
  reset: seed,
};
