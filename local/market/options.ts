import type { Security } from './securities';

/** A share's options: five months, and as many prices on either side of its own. */
export interface Option extends Security {
  direction: 'call' | 'put';
  strike: number;
  /** 20260129. */
  endTradeDay: string;
}

const MONTHS = 5;
const STRIKES = 11;

/** The last Thursday of a month. */
function endOf(month: Date): string {
  const last = new Date(Date.UTC(month.getUTCFullYear(), month.getUTCMonth() + 1, 0));
  last.setUTCDate(last.getUTCDate() - ((last.getUTCDay() + 3) % 7));
  return last.toISOString().slice(0, 10).split('-').join('');
}

export function optionsOn(share: Security, now = new Date()): Option[] {
  const step = share.previousClose > 200 ? 20 : 2;
  const middle = Math.round(share.previousClose / step);
  const days = Array.from({ length: MONTHS }, (_, ahead) =>
    endOf(new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + 1 + ahead, 1))),
  );
  return days.flatMap((endTradeDay, ahead) =>
    Array.from({ length: STRIKES }, (_, place) => (middle - 5 + place) * step).flatMap((strike) =>
      (['call', 'put'] as const).map((direction): Option => {
        const inside = direction === 'call' ? share.previousClose - strike : strike - share.previousClose;
        const worth = Math.max(inside, 0) + share.previousClose * 0.03 * Math.sqrt(ahead + 1);
        const side = direction === 'call' ? 'C' : 'P';
        return {
          code: `TCH${endTradeDay.slice(2)}${side}${strike}.HK`,
          kind: 'option',
          name: `${share.name}${direction === 'call' ? '购' : '沽'}${strike}`,
          nameEn: `${share.nameEn} ${direction} ${strike}`,
          catalog: share.catalog.replace(/\d+$/, '14'),
          previousClose: Math.round(worth * 100) / 100,
          shares: 0,
          sectors: [],
          direction,
          strike,
          endTradeDay,
        };
      }),
    ),
  );
}
