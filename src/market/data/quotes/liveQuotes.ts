import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { requireDataRuntime } from '../client/dataClientBridge';
import { ensureDataSession } from '../client/OrvexSession';
import { localizeQuery, withLanguageId } from '../client/queryLanguageOption';
import { queryTable, rowsOf } from '../client/queryTable';
import { quoteLiteral } from '../client/quoteLiteral';
import { watchTable } from '../client/watchTable';
import { normalizeCodes } from './quoteCells';

/** What the screens for lists and details read of a quote, as the gateway spells it. */
const COLUMNS = `
  ZOLTCODE NAME NAME_EN MARKETTYPE CATALOG MPM FUNDTYPE FUNDRISKLEVEL PREMINUTE_T MATCH PRECLOSE OPEN HIGH LOW CHANGE
  CHANGERANGE CHANGE120DAYS CHANGE250DAYS WEEK52HIGH WEEK52LOW CHANGEHANDRATE VOLUME DELTAVOLUME TURNOVER FREESHARES
  TOTALCAPITAL CURRENCYCAPITAL CAPITALMARKETVALUE CAPITALMARKETVALUE2 LISTEDMARKETVALUE IOPV PREMIUMDISCOUNTRATE
  FUNDOVERALLPREMIUMRATE TRADINGSTATUS ZLIANGBI LIANGBI WEICHA WEIBI EARNINGPERSHARE EPS_TTM_LC
  FORECASTEARNINGSPERSHARE1 PE_TTM PE_PORJECTED AVERAGEPRICE HIGHLIMIT LOWLIMIT TOTALBIDVOLUME TOTALASKVOLUME
  FLUCTUATION AFTERTURNOVER AFTERVOLUME PB_MRQ DIVIDENDYIELDRATIO IPOPRICE CHANGEIPO UPTOTAL DOWNTOTAL SAMETOTAL
  CHANGEYEARBEGIN CURRENTTRANSACTIONCOUNT POSITION POSITIONCHANGE TIME
`
  .trim()
  .split(/\s+/)
  .join(', ');

const FORMATTED = {
  needFormatFields: ['CHANGERANGE', 'MATCH', 'PRECLOSE', 'OPEN', 'HIGH', 'LOW', 'CHANGE'],
};

const statementFor = (codes: string[]) =>
  localizeQuery(
    `QVSELECT ROW 1 TO ${codes.length} ${COLUMNS} ZCODES (${codes
      .map((code) => quoteLiteral(code, '"'))
      .join(',')}) LATENCY(500 MS)`,
  );

/** The quotes of a statement as they stand now. */
export async function queryQuoteSnapshot(statement: string): Promise<QuoteRow[]> {
  if (!statement) return [];
  return rowsOf(await queryTable(statement, withLanguageId(FORMATTED), 'watchlist quote query timeout'));
}

interface LiveQuotesOptions {
  zoltCodes: readonly unknown[];
  onRows: (rows: QuoteRow[]) => void;
  onError?: (error: Error) => void;
  onNoData?: () => void;
}

/** A snapshot first, then every change. Resolves with the end of it. */
export async function subscribeLiveQuotes({
  zoltCodes,
  onRows,
  onError,
  onNoData,
}: LiveQuotesOptions): Promise<() => void> {
  requireDataRuntime();
  const codes = normalizeCodes(zoltCodes);
  if (codes.length === 0) return () => {};
  await ensureDataSession();
  const statement = statementFor(codes);
  onRows(await queryQuoteSnapshot(statement));
  return watchTable(statement, withLanguageId(FORMATTED), {
    onUpdate(rows) {
      if (rows.length > 0) onRows(rows);
    },
    onError,
    onNoData,
  });
}
