import { localizeQuery } from '~/market/data/client/queryLanguageOption';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { readUsQuote, type UsBoard, type UsQuoteRow } from './usRows';

/** Boards whose own keys lead to no members. */
const BOARD_SECTOR_OVERRIDES: Partial<Record<string, string>> = { '8884065.QZ': '1000041873000000' };

const REST_MS = 5000;

export type Leaders = ReadonlyMap<string, UsQuoteRow>;

async function findLeader(board: UsBoard): Promise<UsQuoteRow | null> {
  const { zoltCode, sectorKey, sectorFallbackKey } = board;
  if (!sectorKey) return null;
  const keys = new Set([sectorKey, sectorFallbackKey, BOARD_SECTOR_OVERRIDES[zoltCode] ?? '']);
  for (const key of keys) {
    if (!key) continue;
    const statement =
      'QVSELECT ROW 1 TO 1 ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE ' +
      `ZSECTORS(${quoteLiteral(key)}) ORDER BY CHANGERANGE DESC`;
    const [row] = await queryRows(localizeQuery(statement));
    const leader = row && readUsQuote(row);
    if (leader) return leader;
  }
  return null;
}

/** The strongest member of each board; a board whose lookup fails has none. */
async function findLeaders(boards: readonly UsBoard[]): Promise<Leaders> {
  const found = await Promise.all(boards.map((board) => findLeader(board).catch(() => null)));
  return new Map(
    boards.flatMap(({ zoltCode }, place) => {
      const leader = found[place];
      return leader ? [[zoltCode, leader] as const] : [];
    }),
  );
}

/**
 * Looks the leaders up one run after the other, with a rest between: boards move twice a second, and runs that overtake
 * each other would never come to an end. A board that is new is looked up at once.
 */
export function leaderLookup(show: (leaders: Leaders) => void, find = findLeaders) {
  let boards: readonly UsBoard[] = [];
  let asked: readonly UsBoard[] = [];
  let isRunning = false;
  let isOver = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const hasNew = () => boards.some(({ zoltCode }) => !asked.some((board) => board.zoltCode === zoltCode));

  async function run(): Promise<void> {
    clearTimeout(timer);
    isRunning = true;
    asked = boards;
    const leaders = await find(asked);
    isRunning = false;
    if (isOver) return;
    show(leaders);
    if (hasNew()) void run();
    else timer = setTimeout(() => void run(), REST_MS);
  }

  return {
    follow(next: readonly UsBoard[]): void {
      boards = next;
      if (!isRunning && hasNew()) void run();
    },
    end(): void {
      isOver = true;
      clearTimeout(timer);
    },
  };
}
