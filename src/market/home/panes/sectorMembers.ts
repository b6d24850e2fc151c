import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { localizeQuery } from '~/market/data/client/queryLanguageOption';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { type IndexQuoteRow, signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, readColumn, type Trend } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { Listed } from './listed';

/** What stood in a list when it was asked for. */
export interface SectorMember extends Listed {
  price?: number | null;
  changeRate?: number | null;
  turnover?: number | null;
}

interface MemberQuery {
  sector: string;
  count: number;
  order?: 'CHANGERANGE DESC' | 'CHANGERANGE ASC' | 'TURNOVER DESC';
  withTurnover?: boolean;
}

export const memberStatement = ({
  sector,
  count,
  order = 'CHANGERANGE DESC',
  withTurnover = false,
}: MemberQuery): string =>
  `QVSELECT ROW 1 TO ${count} ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE${withTurnover ? ', TURNOVER' : ''} ` +
  `ZSECTORS(${quoteLiteral(sector)}) ORDER BY ${order} LATENCY(500 MS)`;

function readMember(row: QuoteRow): SectorMember[] {
  const [code, name] = ['ZOLTCODE', 'NAME'].map((column) => cellValueText(readColumn(row, column)));
  const [price, changeRate, turnover] = ['MATCH', 'CHANGERANGE', 'TURNOVER'].map((column) =>
    cellNumber(readColumn(row, column)),
  );
  return code ? [{ code: code.toUpperCase(), name: name || code, price, changeRate, turnover }] : [];
}

/** The securities of a list; none when it can't be had. */
export const loadSectorMembers = async (query: MemberQuery): Promise<SectorMember[]> =>
  (await queryRows(localizeQuery(memberStatement(query))).catch(() => [])).flatMap(readMember);

/** A security as a card or a row shows it. */
export interface MemberQuote extends Listed {
  price: number | null;
  change: number | null;
  changeRate: number | null;
  changeRateText: string;
  turnover: number | null;
  trend: Trend;
}

/** What moves counts, and what was there before stands in for it. */
export function memberQuote(member: SectorMember, live?: IndexQuoteRow): MemberQuote {
  const changeRate = live?.changeRate ?? member.changeRate ?? null;
  return {
    code: member.code,
    name: live?.name || member.name,
    price: live?.price ?? member.price ?? null,
    change: live?.change ?? null,
    changeRate,
    changeRateText: signedPercentText(changeRate),
    turnover: live?.turnover ?? member.turnover ?? null,
    trend: trendOfPercent(changeRate),
  };
}

/** "+1.25"; the decimals differ from market to market. */
export const signedText = (value: number | null, digits: number): string =>
  value === null ? NO_VALUE : `${value > 0 ? '+' : ''}${value.toFixed(digits)}`;

/** Cheap things need a decimal more. */
export const commodityPriceText = (price: number | null): string =>
  price === null ? NO_VALUE : price.toFixed(Math.abs(price) < 100 ? 3 : 2);
