import { isRecord, recordOf, textOf } from '~/app/base/records/read';
import { filledText, firstPresent, presentText } from './aliases';
import { recordsIn } from './extractList';

export interface Portfolio {
  id: string;
  name: string;
  currency: string;
  benchmark?: string;
  /** YYYYMMDD, as `endDate`. */
  startDate?: string;
  endDate?: string;
}

export const DEFAULT_PORTFOLIO_CURRENCY = 'CNY';

const firstDate = (...values: unknown[]): string | undefined =>
  values.map(textOf).find((text) => /^\d{8}$/.test(text) && text !== '00000000');

/** Entries without an id of their own or a name are dropped, repeated ones, too. */
export function normalizePortfolios(reply: unknown): Portfolio[] {
  const portfolios = new Map<string, Portfolio>();
  for (const record of recordsIn(reply)) {
    const id = presentText(
      record,
      'id',
      'portfolioId',
      'PortfolioID',
      'portfolioCode',
      'PortfolioCode',
      'code',
    );
    const name = presentText(record, 'name', 'portfolioName', 'PortfolioName', 'accountName', 'title');
    if (!id || id === '0' || !name || portfolios.has(id)) continue;
    const benchmark = presentText(
      record,
      'benchmark',
      'benchmarks',
      'PortfolioBenchmark',
      'portfolioBenchmark',
    );
    portfolios.set(id, {
      id,
      name,
      currency:
        presentText(record, 'currency', 'PortfolioCurrency', 'portfolioCurrency') ||
        DEFAULT_PORTFOLIO_CURRENCY,
      benchmark: benchmark || undefined,
      startDate: firstDate(record.startDate, record.PortfolioBeginDate, record.PortfolioDate),
      endDate: firstDate(record.endDate, record.PortfolioDate),
    });
  }
  return [...portfolios.values()];
}

const bodyOf = (reply: unknown) => {
  const record = recordOf(reply);
  return [record.data, record.result, record.payload].find(isRecord) ?? record;
};

/** The portfolio that a creation has made; undefined when it hasn't. */
export function parseCreatedPortfolio(reply: unknown): { id: string; name: string } | undefined {
  if (!isRecord(reply)) return undefined;
  const body = bodyOf(reply);
  const success = firstPresent(body, 'Success', 'success') ?? firstPresent(reply, 'Success', 'success');
  if (success !== undefined && success !== true) return undefined;
  const result = firstPresent(body, 'Result', 'result') ?? firstPresent(reply, 'Result', 'result');
  const made = isRecord(result)
    ? {
        id: presentText(result, 'portfolioId', 'PortfolioID', 'id'),
        name: presentText(result, 'portfolioName', 'PortfolioName'),
      }
    : {
        id:
          textOf(result) ||
          filledText(body, 'portfolioId', 'PortfolioID') ||
          filledText(reply, 'portfolioId', 'PortfolioID'),
        name: '',
      };
  return made.id && made.id !== '0' ? made : undefined;
}

/** Null after a success, else what the service says of the failure: "" when it says nothing, or didn't answer. */
export function replyFailureMessage(reply: unknown): string | null {
  if (!isRecord(reply)) return '';
  const body = bodyOf(reply);
  const success = firstPresent(body, 'success', 'Success') ?? firstPresent(reply, 'success', 'Success');
  if (success !== false) return null;
  return textOf(firstPresent(body, 'message', 'Message') ?? firstPresent(reply, 'message', 'Message'));
}
