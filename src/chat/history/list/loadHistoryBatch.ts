import { ServiceError } from '~/app/net/callService';
import { listChatHistory } from '~/chat/engine/services/chatDataApi';
import { readSessions, type SessionListItem } from '../rows/SessionListItem';

/** Favourites come first, then all others, each in pages of their own. */
export interface HistoryPlace {
  favoriteFlag: boolean;
  pageNo: number;
  /** What the service calls this page, and the one before it; without a word of its own their numbers count. */
  cursors?: [before: Cursor, here: Cursor];
}

type Cursor = number | string | undefined;

export interface HistoryBatch {
  items: SessionListItem[];
  /** Undefined when nothing comes behind these. */
  next?: HistoryPlace;
}

export const PAGE_SIZE = 20;

/** The service may be busy for a moment. */
const PAUSES_MS = [1000, 2000, 4000];

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

interface BatchOptions {
  businessCode?: number | string;
  signal: AbortSignal;
}

async function loadPage(place: HistoryPlace, { businessCode, signal }: BatchOptions) {
  const { favoriteFlag, pageNo, cursors } = place;
  const query = { favoriteFlag, pageNo: cursors?.[1] ?? pageNo, pageSize: PAGE_SIZE, businessCode };
  for (let attempt = 0; ; attempt += 1) {
    const { code, data } = await listChatHistory(query);
    if (Number(code) === 200)
      return { rows: readSessions(data?.list), nextCursor: data?.nextCursor || undefined };
    if (attempt < PAUSES_MS.length) await pause(PAUSES_MS[attempt]);
    if (attempt === PAUSES_MS.length || signal.aborted) throw new ServiceError(code ?? 'refused');
  }
}

function placeBehind(
  { favoriteFlag, pageNo, cursors }: HistoryPlace,
  rowCount: number,
  nextCursor: Cursor,
): HistoryPlace | undefined {
  if (nextCursor) return { favoriteFlag, pageNo: pageNo + 1, cursors: [cursors?.[1], nextCursor] };
  if (rowCount >= PAGE_SIZE) return { favoriteFlag, pageNo: pageNo + 1 };
  return favoriteFlag ? { favoriteFlag: false, pageNo: 1 } : undefined;
}

/** The page before, for whoever knows that a row has moved there. */
export const placeBefore = ({ favoriteFlag, pageNo, cursors }: HistoryPlace): HistoryPlace => ({
  favoriteFlag,
  pageNo: pageNo - 1,
  ...(cursors?.[0] && { cursors: [undefined, cursors[0]] }),
});

/** At least twenty conversations, unless there are fewer. */
export async function loadHistoryBatch(
  from: HistoryPlace | undefined,
  options: BatchOptions,
): Promise<HistoryBatch> {
  const items: SessionListItem[] = [];
  let next: HistoryPlace | undefined = from ?? { favoriteFlag: true, pageNo: 1 };
  while (next && items.length < PAGE_SIZE) {
    try {
      const { rows, nextCursor } = await loadPage(next, options);
      items.push(...rows);
      next = placeBehind(next, rows.length, nextCursor);
    } catch (error) {
      // Behind others, the rows that did come are shown. At the beginning they would hide those that are there.
      if (!from || !items.length) throw error;
      break;
    }
  }
  return { items, next };
}
