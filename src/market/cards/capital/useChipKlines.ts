/*
 * Turns a security's code into a live list of klines: the code gives the statement to follow, and
 * each push is parsed and merged into the rows held before.
 */
import { useCallback } from 'react';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import {
  type ChipKline,
  chipKlineParser,
  type ChipMarket,
  chipKlineStatement,
  loadFloatCapital,
  mergeKlines,
} from './chipKlines';
import { type ReadPush, useCapitalFeed } from './useCapitalFeed';

const CHIP_MARKETS: Partial<Record<string, ChipMarket>> = { CN: 'mainland', HK: 'hongkong' };

/** The last 600 trading days of a security, today's as it goes. */
export function useChipKlines(zoltCode: string, marketType: string) {
  const code = normalizeCode(zoltCode);
  const market = CHIP_MARKETS[tradingMarketOf(marketType, code)] ?? 'other';
  // Memoised because the feed opens anew whenever `prepare` changes.
  const prepare = useCallback(async (): Promise<ReadPush<ChipKline>> => {
    const parse = chipKlineParser(market, await loadFloatCapital(code));
    return (rows, held) => mergeKlines(held, parse(rows));
  }, [code, market]);
  // An empty code passes through `&&` as "", for which the feed follows nothing.
  const { status, rows } = useCapitalFeed(code && chipKlineStatement(code), prepare);
  return { status, klines: rows };
}
