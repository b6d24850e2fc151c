import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { type AccountScope } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { whenReleased } from '../touch/whenReleased';
import { useLongAbsences } from '../useLongAbsences';
import { whenLate } from './whenLate';

type Key = string | false | null | undefined;

/** How a load stands. Data stays while it loads again, and when that fails. */
export type Loaded<T> = { retry: () => void } & (
  | { status: 'loading'; data?: T }
  | { status: 'ready'; data: T }
  | { status: 'failed'; data?: T; error: unknown }
);

export interface UseLoadOptions {
  /** After so long without an answer the load counts as failed; an answer that comes later is still taken. */
  limitMs?: number;
  /**
   * Stays as it was first loaded: what a form begins with, say. Everything else is loaded again, behind what is shown,
   * in another language and when the reader comes back after a long time.
   */
  isOnce?: boolean;
}

/** They take as long as they take. */
export const WHOLE_FILE: UseLoadOptions = { limitMs: Number.POSITIVE_INFINITY, isOnce: true };

interface Wanted {
  key: Key;
  scope: AccountScope;
}

interface Held<T> {
  wanted: Wanted;
  outcome: { status: 'ready'; data: T } | { status: 'failed'; data?: T; error: unknown };
}

/** Nothing while what is held is something else, or another account's. */
const outcomeFor = <T>(held: Held<T> | undefined, { key, scope }: Wanted) =>
  held?.wanted.scope === scope && (!key || held.wanted.key === key) ? held.outcome : undefined;

/**
 * Loads what a screen or a card shows. `key` names it: with another key, or another account, it loads anew and what was
 * there goes. Without a key it waits and keeps what it has; with the same key back it loads again behind that.
 *
 *     const bonds = useLoad(isNear && `bonds ${code}`, (signal) => loadBonds(code, signal));
 *     return bonds.data ? <BondTable bonds={bonds.data} /> : <LoadState of={bonds} />;
 *
 * Answers that come too late reach nobody. `retry` also serves to load again what is there.
 */
export function useLoad<T>(
  key: Key,
  load: (signal: AbortSignal, shown?: T) => Promise<T>,
  { limitMs, isOnce = false }: UseLoadOptions = {},
): Loaded<T> {
  const { scope } = useAccountScope();
  const latest = useLatest();
  const [attempt, setAttempt] = useState(0);
  const edition = `${useAppLanguage()} ${useLongAbsences()}`;
  const round = isOnce ? attempt : `${edition} ${attempt}`;
  const wanted = useMemo(() => ({ key, scope, round }), [key, scope, round]);
  const [held, setHeld] = useState<Held<T>>();
  const outcome = outcomeFor(held, wanted);
  const hasData = useEffectEvent(() => outcome?.data !== undefined);
  const start = useEffectEvent((signal: AbortSignal) => load(signal, outcome?.data));

  useEffect(() => {
    if (!wanted.key) return undefined;
    const request = new AbortController();
    const isLatest = latest();
    const isWanted = () => !request.signal.aborted && isLatest();
    const fail = (error: unknown) => {
      if (!isWanted()) return;
      setHeld((before) => {
        const data = outcomeFor(before, wanted)?.data;
        return { wanted, outcome: { status: 'failed', data, error } };
      });
    };
    whenLate(start(request.signal), fail, limitMs).then((data) => {
      const show = () => isWanted() && setHeld({ wanted, outcome: { status: 'ready', data } });
      // What takes the place of rows that are there would move them below a finger.
      if (hasData()) whenReleased(show);
      else show();
    }, fail);
    return () => request.abort();
  }, [wanted, latest, limitMs]);

  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  const isSettled = outcome && (!key || held?.wanted === wanted);
  return isSettled ? { ...outcome, retry } : { status: 'loading', data: outcome?.data, retry };
}
