import { createContext, useContext } from 'react';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import { formatSignedPercentText } from '~/market/data/api/holdingTexts';
import type { LiveQuoteItem } from '~/market/data/quotes/mergeLiveQuotes';
import { signOf } from '../signOf';
import { PositionLines } from './PositionLines';
import './PositionRow.css';

interface Position extends HoldingRecord {
  isCash: boolean;
}

/** In pixels, for the list. */
export const POSITION_HEIGHT = 84;

export const OpenPositionContext = createContext<(code: string) => void>(() => undefined);

function quoteOf(item: LiveQuoteItem<Position>) {
  if (item.isCash) return undefined;
  if (!item.hasLiveQuote) return { price: item.price, percent: item.percent, trend: signOf(item.percent) };
  const { quotePrice, quotePercent, quoteTrend } = item;
  return { price: quotePrice, percent: formatSignedPercentText(quotePercent), trend: quoteTrend };
}

export function PositionRow({ item }: { item: LiveQuoteItem<Position> }) {
  const open = useContext(OpenPositionContext);
  const { code, name, cost, weight, marketValue } = item;
  // Reports don't count money, they value it.
  const quantity = item.isCash && item.quantityValue === undefined ? marketValue : item.quantity;
  return (
    <button type="button" className="position-row" onClick={() => open(code)}>
      <PositionLines {...{ code, name, cost, quantity, weight }} quote={quoteOf(item)} />
    </button>
  );
}
