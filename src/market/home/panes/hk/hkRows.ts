/*
 * Holds the Hong Kong pane's statements for the market-data service, the readers that turn its
 * rows into typed ones, and the texts made from them. The live queries take a statement together
 * with its reader, so a column added to one has to be added to the other. Codes are put in upper
 * case on reading, which lets callers compare them with the constants here.
 */
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { cellNumber, cellValueText, readColumn, type Trend } from '~/market/data/quotes/quoteCells';
import { listed } from '../listed';

export const HK_STRIP_INDICES = listed(
  'HSI.HI 恒生指数; HSTECH.HI 恒生科技; HSBIO.HI 生物科技; HSCEI.HI 恒生国企',
);

/** Its net turnover is what the mainland buys in Hong Kong. */
export const SOUTHBOUND = 'GGTATOH.QZ';

/**
 * Five codes, which also set the row range of the index statement.
 */
const codes = [...HK_STRIP_INDICES.map(({ code }) => code), SOUTHBOUND];
const BASIC_COLUMNS = 'ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE, TURNOVER';

/** The market-data service doesn't know the further columns everywhere. */
export const hkIndexStatement = (isExtended: boolean): string =>
  `QVSELECT ROW 1 TO ${codes.length} ${BASIC_COLUMNS}${isExtended ? ', UPTOTAL, DOWNTOTAL, NETTURNOVER' : ''} ` +
  `ZCODES (${codes.map((code) => `'${code}'`).join()}) LATENCY(500 MS)`;

/**
 * DESC brings the strongest sectors first and ASC the weakest; sectorColumns relies on that order.
 */
export const hkSectorStatement = (order: 'ASC' | 'DESC'): string =>
  'QVSELECT ROW 1 TO 8 ZOLTCODE, NAME, NAME_EN, TURNOVER, CHANGERANGE ' +
  `ZSECTORS('1000027054000000') ORDER BY CHANGERANGE ${order} LATENCY(500 MS)`;

const textIn = (row: QuoteRow, name: string) => cellValueText(readColumn(row, name));
const numberIn = (row: QuoteRow, name: string) => cellNumber(readColumn(row, name));

export interface HkIndexRow {
  zoltCode: string;
  name: string;
  /**
   * This and the three figures below are null when no number could be read, which HkBreadthSummary
   * treats differently from a count of 0.
   */
  upTotal: number | null;
  downTotal: number | null;
  turnover: number | null;
  netTurnover: number | null;
}

export function readHkIndex(row: QuoteRow): HkIndexRow | null {
  const zoltCode = textIn(row, 'ZOLTCODE').toUpperCase();
  // A row without a code can't be matched to anything, so null is returned in its place.
  if (!zoltCode) return null;
  return {
    zoltCode,
    name: textIn(row, 'NAME') || zoltCode,
    upTotal: numberIn(row, 'UPTOTAL'),
    downTotal: numberIn(row, 'DOWNTOTAL'),
    turnover: numberIn(row, 'TURNOVER'),
    netTurnover: numberIn(row, 'NETTURNOVER'),
  };
}

export interface HkSectorRow {
  zoltCode: string;
  name: string;
  changeRateText: string;
  trend: Trend;
}

export function readHkSector(row: QuoteRow): HkSectorRow | null {
  const zoltCode = textIn(row, 'ZOLTCODE').toUpperCase();
  if (!zoltCode) return null;
  // One number feeds both the text and the trend, so the sign and the colour can't come from
  // different values.
  const changeRate = numberIn(row, 'CHANGERANGE');
  return {
    zoltCode,
    name: textIn(row, 'NAME'),
    changeRateText: signedPercentText(changeRate),
    trend: trendOfPercent(changeRate),
  };
}

/** "半导体[HK]指数" says no more here than "半导体". */
export const shortSectorName = (name: string): string =>
  name
    .replace(/[[(（【][^\])）】]*HK[^\])）】]*[\])）】]/gi, '')
    .replace(/指数/g, '')
    .trim();

/** In 万亿 or 亿; null for nothing. */
export function hkMoneyText(amount: number | null | undefined): string | null {
  // Zero is treated like a missing amount, so callers show a placeholder or leave the part out.
  if (!amount || !Number.isFinite(amount)) return null;
  // Compares without the sign, so large outflows change the unit too. Just below the limit,
  // 999,999,999,999 is still told in 亿, rounded to 10,000.00亿.
  if (Math.abs(amount) >= 1e12) return `${(amount / 1e12).toFixed(2)}万亿`;
  const options = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  return `${(amount / 1e8).toLocaleString('zh-CN', options)}亿`;
}
