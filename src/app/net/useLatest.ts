import { useCallback, useEffect, useRef } from 'react';
import { getAccountScope, isAccountScopeCurrent } from './accountScope';

/** Answers whether a load may still show its result. */
export type LatestCheck = () => boolean;

/**
 * Drops late answers. Take a check before a load and ask it after every wait: it says no once a newer check with the
 * same key was taken, the account has changed, or the screen has gone.
 *
 *     const latest = useLatest();
 *     const isLatest = latest('records');
 *     const records = await loadRecords();
 *     if (isLatest()) setRecords(records);
 */
export function useLatest(): (key?: string) => LatestCheck {
  const newest = useRef(new Map<string, symbol>());
  const isGone = useRef(false);

  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);

  return useCallback((key = '') => {
    const ticket = Symbol(key);
    const scope = getAccountScope();
    newest.current.set(key, ticket);
    return () => !isGone.current && newest.current.get(key) === ticket && isAccountScopeCurrent(scope);
  }, []);
}
