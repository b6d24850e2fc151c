import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { cellNumber, cellValueText, readColumn, type Trend } from '~/market/data/quotes/quoteCells';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import { listed } from '../listed';

export const US_INDICES = listed(
  'DJI.GI 道琼斯; IXIC.GI 纳斯达克; SPX.GI 标普500; HXC.GI 中国金龙指数; NQ.CME 纳指100期货; ES.CME 标普500期货',
);

export const US_ETFS = listed(
  `SPY.P SPDR标普500ETF; QQQ.O Invesco纳指100ETF; IWM.P iShares罗素2000ETF; VTI.P Vanguard全美股票市场ETF;
    GLD.P SPDR黄金ETF; IBIT.O iShares比特币信托ETF`,
);

export const US_BOARD_SETS = { industry: '1000046295000000', concept: '1000042703000000' };

export const boardStatement = (boardSet: string): string =>
  'QVSELECT ROW 1 TO 6 ZOLTCODE, NAME, NAME_EN, GUID, CATALOG, TURNOVER, CHANGERANGE ' +
  `ZSECTORS('${boardSet}') ORDER BY CHANGERANGE DESC LATENCY(500 MS)`;

export const rankingStatement = (sector: string, order: 'ASC' | 'DESC'): string =>
  'QVSELECT ROW 1 TO 10 ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE ' +
  `ZSECTORS('${sector}') ORDER BY CHANGERANGE ${order} LATENCY(500 MS)`;

/** Small prices move in their third decimal. */
export const usPriceText = (price: number | null | undefined): string =>
  formatQuoteNumber(price, 'price', (price ?? 0) >= 1000 ? 2 : 3);

const textIn = (row: QuoteRow, name: string) => cellValueText(readColumn(row, name));

export interface UsQuoteRow {
  zoltCode: string;
  name: string;
  price: number | null;
  changeRateText: string;
  trend: Trend;
}

export function readUsQuote(row: QuoteRow): UsQuoteRow | null {
  const zoltCode = textIn(row, 'ZOLTCODE').toUpperCase();
  if (!zoltCode) return null;
  const changeRate = cellNumber(readColumn(row, 'CHANGERANGE'));
  return {
    zoltCode,
    name: textIn(row, 'NAME') || zoltCode,
    price: cellNumber(readColumn(row, 'MATCH')),
    changeRateText: signedPercentText(changeRate),
    trend: trendOfPercent(changeRate),
  };
}

export interface UsBoard extends Omit<UsQuoteRow, 'price'> {
  /** Under which the board's members are listed; "" for a board that tells none. */
  sectorKey: string;
  sectorFallbackKey: string;
}

export function readUsBoard(row: QuoteRow): UsBoard | null {
  const quote = readUsQuote(row);
  if (!quote) return null;
  const { price: _price, ...board } = quote;
  const catalog = textIn(row, 'CATALOG');
  const sectorKey = textIn(row, 'GUID') || catalog;
  return { ...board, sectorKey, sectorFallbackKey: catalog === sectorKey ? '' : catalog };
}
