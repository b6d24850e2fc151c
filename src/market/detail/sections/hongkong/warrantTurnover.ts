import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';

export interface WarrantCompassData {
  /** 20240506; "" while nobody has told. */
  tradeDate: string;
  bearPercent?: number;
  bullPercent?: number;
  /** What the security trades, as a part of what its whole index trades. */
  totalPercent?: number;
}

const INDEX = 'HSI.HI';

export function buildWarrantTurnoverQuery(zoltCode: string): string {
  const code = normalizeCode(zoltCode);
  if (!code) return '';
  const codes = [...new Set([code, INDEX])].map((one) => quoteLiteral(one)).join(',');
  return `QVSELECT ROW 1 TO 2 ZOLTCODE, TRADINGDATE, TURNOVER ZCODES (${codes}) LATENCY(500 MS)`;
}

export function parseWarrantTurnover(rows: readonly QuoteRow[], zoltCode: string): WarrantCompassData | null {
  const code = normalizeCode(zoltCode);
  const turnoverOf = (wanted: string) => {
    const row = rows.find((one) => normalizeCode(cellValueText(readColumn(one, 'ZOLTCODE'))) === wanted);
    return row ? cellNumber(readColumn(row, 'TURNOVER')) : null;
  };
  const tradeDate =
    rows
      .map((row) => cellValueText(readColumn(row, 'TRADINGDATE')).replace(/\D/g, ''))
      .find((digits) => digits.length === 8) ?? '';
  const [own, whole] = [code === INDEX ? null : turnoverOf(code), turnoverOf(INDEX)];
  if (own !== null && whole !== null && whole > 0)
    return { tradeDate, totalPercent: Math.min(100, Math.max(0, (own / whole) * 100)) };
  return tradeDate ? { tradeDate } : null;
}

/** How the money in certificates on a Hong Kong share is split between those who hope and those who fear. */
export async function loadCertificateSplit(zoltCode: string): Promise<WarrantCompassData | null> {
  const code = normalizeCode(zoltCode);
  if (!code) return null;
  const [row] = await queryRows(
    `SELECT * FROM QuoteData.PageWAC/count FIXED ${quoteLiteral(code)} OPTION(SVC_NAME = 'Halvo.QuoteDataNew')`,
  );
  if (!row) return null;
  const share = (column: string) => cellNumber(readColumn(row, column)) ?? undefined;
  return {
    tradeDate: cellValueText(readColumn(row, 'TRADINGDATE')).replace(/\D/g, ''),
    bearPercent: share('BEARPERCENT'),
    bullPercent: share('BULLPERCENT'),
  };
}
