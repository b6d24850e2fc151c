import { isEqualData } from '~/app/base/records/isEqualData';
import { isRecord, textOf } from '~/app/base/records/read';
import { getAccountScope } from '~/app/net/accountScope';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { translate } from '~/i18n/translate';
import { normalizeHoldings } from '~/market/data/api/holdingRecords';
import {
  DEFAULT_PORTFOLIO_CURRENCY,
  normalizePortfolios,
  parseCreatedPortfolio,
  replyFailureMessage,
} from '~/market/data/api/portfolioRecords';
import {
  buildHoldingChangeRows,
  buildHoldingReportRequest,
  todayYmd,
} from '~/market/data/api/portfolioRequests';
import {
  changeHoldings,
  createPortfolio,
  getHoldingReport,
  listPortfolios,
} from '~/market/data/api/portfolios';
import { inTime } from '~/market/data/client/queryTable';
import { type PortfolioBuilderResult, readBuilderResult } from './PortfolioBuilder';

interface BegunPortfolio extends PortfolioBuilderResult {
  /** "" until the service has told it. */
  id: string;
}

/** A portfolio and what it holds are two requests: what was entered stays on the phone until both have arrived. */
const begun = recordOnDevice<BegunPortfolio | null>({
  place: 'orvex_portfolio_begun',
  read: (stored) => (isRecord(stored) ? { ...readBuilderResult(stored), id: textOf(stored.id) } : undefined),
  atOnce: true,
});

const LIMIT_MS = 10_000;

/** What an earlier try has made, though its answer may have been lost. */
async function findMade({ id, name }: BegunPortfolio) {
  const portfolio = id
    ? { id, name, currency: DEFAULT_PORTFOLIO_CURRENCY }
    : normalizePortfolios(await listPortfolios()).find((one) => one.name === name);
  if (!portfolio) return undefined;
  const report = await getHoldingReport(buildHoldingReportRequest(portfolio));
  const isFilled = normalizeHoldings(report).length > 0;
  // Without an id nothing was written yet: a filled one of that name is older.
  return id || !isFilled ? { id: portfolio.id, isFilled } : undefined;
}

const findMadeInTime = (portfolio: BegunPortfolio) =>
  inTime(findMade(portfolio), 'PORTFOLIO_TIMEOUT', LIMIT_MS);

let isRunning = false;

/**
 * Makes a portfolio with what it begins with; what an earlier try of that name has made isn't made again. `refusal` is
 * null once all is there, else what the service says: "" when it says nothing.
 */
export async function createPortfolioOnce(
  entered: PortfolioBuilderResult,
): Promise<{ id?: string; refusal: string | null }> {
  const scope = getAccountScope();
  // What one user has entered is neither sent nor kept for the next one.
  const send = <Reply>(request: () => Promise<Reply>) =>
    runAccountScopedRequest(request, { scope, write: true });
  isRunning = true;
  try {
    const before = begun.peek();
    const made = before?.name === entered.name ? await send(() => findMadeInTime(before)) : undefined;
    let id = made?.id;
    if (!id) {
      begun.set({ ...entered, id: '' });
      const reply = await send(() => createPortfolio({ portfolioName: entered.name }));
      id = parseCreatedPortfolio(reply)?.id;
      if (!id) return { refusal: replyFailureMessage(reply) ?? '' };
    }
    // What is there is what an earlier try has sent: it would pass for what was entered since.
    if (made?.isFilled && !isEqualData(before, { ...entered, id: before?.id }))
      return { id, refusal: translate('assetsHoldingsAddUnknown') };
    begun.set({ ...entered, id });
    const lines = buildHoldingChangeRows({
      ...entered,
      currency: DEFAULT_PORTFOLIO_CURRENCY,
      changeDate: todayYmd(),
    });
    const isComplete = made?.isFilled || !lines.length;
    const refusal = isComplete ? null : replyFailureMessage(await send(() => changeHoldings(lines, id)));
    if (refusal === null) begun.set(null);
    return { id, refusal };
  } finally {
    isRunning = false;
  }
}

/** What was entered for a portfolio when the page was closed before all of it had arrived. */
export async function findUnfinishedPortfolio(): Promise<PortfolioBuilderResult | undefined> {
  const left = isRunning ? undefined : begun.peek();
  if (!left) return undefined;
  const made = await findMadeInTime(left).catch(() => undefined);
  // Somebody else may have signed in.
  if (begun.peek() !== left) return undefined;
  if (!made?.isFilled) return left;
  begun.set(null);
  return undefined;
}

/** The reader has given it up. */
export const forgetUnfinishedPortfolio = (): void => begun.set(null);
