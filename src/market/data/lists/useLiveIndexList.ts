import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '../client/quoteLiteral';
import { normalizeCodes } from '../quotes/quoteCells';
import type { LiveRows } from '../quotes/useLiveRows';
import { buildIndexQuoteRow, type IndexQuoteRow } from './listRows';
import { useLiveList } from './useLiveList';

const COLUMNS =
  'ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE, TURNOVER, IOPV, PREMIUMDISCOUNTRATE, ' +
  'FUNDOVERALLPREMIUMRATE, FUNDNETASSET, VIRTUALTURNOVER, VIRTUALTURNOVER_CHANGE';

const buildRows = (rows: QuoteRow[]) => rows.flatMap((row) => buildIndexQuoteRow(row) ?? []);

function statementFor(codes: string[]): string {
  if (codes.length === 0) return '';
  const list = codes.map((code) => quoteLiteral(code)).join(',');
  return `QVSELECT ROW 1 TO ${codes.length} ${COLUMNS} ZCODES (${list}) LATENCY(500 MS)`;
}

/** Indices or funds as cards show them. */
export const useLiveIndexList = (codes: readonly unknown[]): LiveRows<IndexQuoteRow> =>
  useLiveList(statementFor(normalizeCodes(codes)), buildRows, 'index load failed');
