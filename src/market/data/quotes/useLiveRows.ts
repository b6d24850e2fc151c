import { useEffect } from 'react';
import { useDataRuntime } from '../client/useDataRuntime';
import { keepTrying } from '../client/keepTrying';
import { RefusedStatement } from '../client/queryTable';
import { useQueryLanguageKey } from '../client/useQueryLanguageKey';
import { usePaneState } from '../panes/usePaneState';

export interface LiveRows<Row> {
  status:
    /** Nothing was asked for. */
    | 'idle'
    /** The market-data library isn't there. */
    | 'disabled'
    | 'connecting'
    | 'live'
    /** The latest attempt or push failed. */
    | 'fallback';
  rows: Row[];
  /** "" when there is none. */
  error: string;
  /** The gateway doesn't know what was asked for: it won't later on, either. */
  isRefused?: boolean;
}

const isRefusal = (error: unknown) => error instanceof RefusedStatement || undefined;

/** Rows are on their way, and there are none from before. */
export const isWaiting = ({ status, rows }: LiveRows<unknown>): boolean =>
  rows.length === 0 && (status === 'idle' || status === 'connecting');

export interface LiveRowHandlers<Row> {
  onRows: (rows: Row[]) => void;
  /** A push failed; the next one may be good. */
  onError: (error: Error) => void;
}

/** Opens a feed and resolves with its end. */
export type OpenFeed<Row> = (handlers: LiveRowHandlers<Row>) => Promise<() => void>;

interface FailedStart {
  /** Told where the error has no text. */
  text: string;
  /** Whether older rows stay. */
  keepsRows: boolean;
}

/**
 * Runs one feed at a time, and a new one whenever `open` or the language changes; null asks for nothing. Rows stay
 * until others arrive. A start that fails says so and is tried again behind it.
 */
export function useLiveRows<Row>(
  open: OpenFeed<Row> | null,
  { text, keepsRows }: FailedStart,
): LiveRows<Row> {
  const language = useQueryLanguageKey();
  const isAvailable = useDataRuntime();
  const [live, update] = usePaneState<LiveRows<Row>>(() => ({ status: 'idle', rows: [], error: '' }));

  useEffect(() => {
    if (!open || !isAvailable) {
      update(() => ({ status: open ? 'disabled' : 'idle', rows: [], error: '' }));
      return undefined;
    }
    let isOver = false;
    const apply: typeof update = (change) => {
      if (!isOver) update(change);
    };
    const handlers: LiveRowHandlers<Row> = {
      onRows: (rows) => apply(() => ({ status: 'live', rows, error: '' })),
      onError: (error) =>
        apply(({ rows }) => ({
          status: 'fallback',
          rows,
          error: error.message,
          isRefused: isRefusal(error),
        })),
    };
    apply(({ rows }) => ({ status: 'connecting', rows, error: '' }));
    const stop = keepTrying(
      () => open(handlers),
      (error) => {
        const message = (error instanceof Error && error.message.trim()) || text;
        apply(({ rows }) => ({
          status: 'fallback',
          rows: keepsRows ? rows : [],
          error: message,
          isRefused: isRefusal(error),
        }));
      },
    );
    return () => {
      isOver = true;
      stop();
    };
  }, [open, language, text, keepsRows, update, isAvailable]);

  return live;
}
