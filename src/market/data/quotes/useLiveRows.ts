import { useEffect, useState } from 'react';
import { isDataRuntimeAvailable } from '../client/dataClientBridge';
import { useQueryLanguageKey } from '../client/useQueryLanguageKey';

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
}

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
 * until others arrive.
 */
export function useLiveRows<Row>(
  open: OpenFeed<Row> | null,
  { text, keepsRows }: FailedStart,
): LiveRows<Row> {
  const language = useQueryLanguageKey();
  const [live, setLive] = useState<LiveRows<Row>>({ status: 'idle', rows: [], error: '' });

  useEffect(() => {
    if (!open || !isDataRuntimeAvailable()) {
      setLive({ status: open ? 'disabled' : 'idle', rows: [], error: '' });
      return;
    }
    let isOver = false;
    let stop = () => {};
    setLive(({ rows }) => ({ status: 'connecting', rows, error: '' }));
    open({
      onRows(rows) {
        if (!isOver) setLive({ status: 'live', rows, error: '' });
      },
      onError({ message }) {
        if (!isOver) setLive(({ rows }) => ({ status: 'fallback', rows, error: message }));
      },
    }).then(
      (end) => {
        if (isOver) end();
        else stop = end;
      },
      (error: unknown) => {
        if (isOver) return;
        const message = (error instanceof Error && error.message.trim()) || text;
        setLive(({ rows }) => ({ status: 'fallback', rows: keepsRows ? rows : [], error: message }));
      },
    );
    return () => {
      isOver = true;
      stop();
    };
  }, [open, language, text, keepsRows]);

  return live;
}
