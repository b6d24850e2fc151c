import { useEffect } from 'react';
import { useDataRuntime } from '~/market/data/client/useDataRuntime';
import { subscribeMainNetInflow } from '~/market/data/lists/subscribeMainNetInflow';
import { usePaneState } from '~/market/data/panes/usePaneState';

const NONE: ReadonlyMap<string, number> = new Map();

/** What large orders bring into these securities, by code; nothing where it can't be had. */
export function useMainNetInflow(codes: readonly string[]): ReadonlyMap<string, number> {
  const [inflows, update] = usePaneState(() => NONE);
  const key = codes.join();
  const isAvailable = useDataRuntime();
  useEffect(() => {
    if (!key || !isAvailable) return undefined;
    let isOver = false;
    let stop = () => {};
    const show = (next: ReadonlyMap<string, number>) => isOver || update(() => next);
    subscribeMainNetInflow({ zoltCodes: key.split(','), onMap: show, onError: () => show(NONE) }).then(
      (end) => {
        if (isOver) end();
        else stop = end;
      },
      () => show(NONE),
    );
    return () => {
      isOver = true;
      stop();
      update(() => NONE);
    };
  }, [key, update, isAvailable]);
  return inflows;
}
