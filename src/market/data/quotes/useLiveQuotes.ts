/*
 * Feeds quote rows to a component through `useLiveRows`, and adds a flag that is true only in the
 * 'live' status.
 */
import { useMemo } from 'react';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { subscribeLiveQuotes } from './liveQuotes';
import { normalizeCodes } from './quoteCells';
import { useLiveRows, type LiveRows, type OpenFeed } from './useLiveRows';

/** Quotes of these securities, followed while the screen is there. */
export function useLiveQuotes(codes: readonly unknown[]): LiveRows<QuoteRow> & { isLive: boolean } {
  // Text compares by value, so a new array that joins to the same key keeps `open` and the running
  // subscription.
  const key = normalizeCodes(codes).join(',');
  const open = useMemo<OpenFeed<QuoteRow> | null>(
    () => (key ? (handlers) => subscribeLiveQuotes({ ...handlers, zoltCodes: key.split(',') }) : null),
    [key],
  );
  const live = useLiveRows(open, { text: 'Halvo watchlist bootstrap failed', keepsRows: true });
  return { ...live, isLive: live.status === 'live' };
}
