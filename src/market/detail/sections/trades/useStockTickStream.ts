/*
 * Keeps a growing list of a security's trades for a component. The effect first queries the latest
 * page, then subscribes to the same stretch for updates, and both feed one Trades object that
 * merges them by id. loadEarlier adds older pages to the same object, using its reach to know
 * where to go on. Each code gets a Trades object of its own, and isOver silences answers that
 * arrive after the code has changed or the component has gone.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { queryRows } from '~/market/data/lists/queryRows';
import { subscribeQueryRows } from '~/market/data/lists/subscribeQueryRows';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { buildTickQuery, parseTickRows, type TickRow } from './tradeRows';

const PAGE = 255;
/**
 * The latest are kept when the list grows past this, so 3156 known trades lose their earliest 156.
 */
const MOST = 3000;

interface TickStream {
  status: 'idle' | 'connecting' | 'live' | 'fallback';
  /** Oldest first. */
  rows: TickRow[];
  hasMore: boolean;
  error: string;
}

const IDLE: TickStream = { status: 'idle', rows: [], hasMore: true, error: '' };

/** The trades that are known, each once, however often it comes. */
class Trades {
  private byId = new Map<string, TickRow>();
  /** How many from the latest one backwards have been asked for; -1 at the first trade of the day. */
  reach = 0;
  /**
   * Kept here and not in React state, so that a second call sees it at once, before any render.
   */
  isPaging = false;
  isOver = false;

  add(rows: readonly TickRow[]): TickRow[] {
    for (const row of rows) this.byId.set(row.id, row);
    const sorted = [...this.byId.values()].sort((one, other) => Number(digits(one)) - Number(digits(other)));
    const kept = sorted.slice(-MOST);
    // The map is rebuilt from what was kept; otherwise it would go on growing and the cut trades
    // would return with the next sort.
    if (kept.length < sorted.length) this.byId = new Map(kept.map((row) => [row.id, row]));
    return kept;
  }
}

/** As text, half past nine would come after ten. */
const digits = ({ time }: TickRow) => time.replace(/\D/g, '');

const wordsOf = (error: unknown) => (error instanceof Error && error.message) || 'subscribe failed';

/** A security's trades as they happen; `loadEarlier` goes back page by page. */
export function useStockTickStream(zoltCode: string, enabled = true) {
  const code = enabled ? normalizeCode(zoltCode) : '';
  const [stream, setStream] = useState(IDLE);
  const trades = useRef(new Trades());

  useEffect(() => {
    // Captured by everything below, so a late answer for the former code can't reach the list of
    // the new one.
    const known = new Trades();
    trades.current = known;
    setStream(code ? { ...IDLE, status: 'connecting' } : IDLE);
    if (!code) return undefined;
    const fail = (error: unknown) => {
      if (known.isOver) return;
      setStream((now) =>
        now.status === 'live' ? now : { ...now, status: 'fallback', error: wordsOf(error) },
      );
    };
    const publish = (rows: readonly TickRow[], more: Partial<TickStream> = {}) => {
      if (!known.isOver)
        setStream((now) => ({ ...now, ...more, status: 'live', error: '', rows: known.add(rows) }));
    };
    // Does nothing until the subscription has been granted, since the cleanup may run before that.
    let stop = () => {};
    const start = async () => {
      // A failed first query counts as an empty page, and the subscription is still tried.
      const first = await queryRows(buildTickQuery(code)).catch(() => []);
      known.reach = Math.min(PAGE, first.length);
      publish(parseTickRows(first), { hasMore: first.length >= PAGE });
      const end = await subscribeQueryRows(buildTickQuery(code, 1, PAGE, true), {
        onUpdate: (rows) => publish(parseTickRows(rows)),
        onError: fail,
      });
      // If the effect ended while the subscription was being set up, the cleanup has already
      // called the empty stop, so it must be ended here.
      if (known.isOver) end();
      else stop = end;
    };
    start().catch(fail);
    return () => {
      known.isOver = true;
      stop();
    };
  }, [code]);

  const loadEarlier = useCallback(async () => {
    const known = trades.current;
    // Reach is 0 before the first page and -1 once the day's beginning was found; in both cases
    // there is nothing to ask for.
    if (!code || known.isPaging || known.reach <= 0) return;
    known.isPaging = true;
    try {
      // After the first 255 trades this asks for 256 to 510.
      const [first, last] = [known.reach + 1, known.reach + PAGE];
      const rows = await queryRows(buildTickQuery(code, first, last));
      // Moves on only after an answer, so a failed query leaves the reach where it was.
      known.reach = rows.length ? last : -1;
      const hasMore = rows.length >= PAGE;
      if (!known.isOver) setStream((now) => ({ ...now, hasMore, rows: known.add(parseTickRows(rows)) }));
    } catch {
      // What is there stays, and the next call tries the same page.
    } finally {
      known.isPaging = false;
    }
  }, [code]);

  return { ...stream, loadEarlier };
}
