/*
 * Keeps the watchlists of each user in memory and serves calls that list, create, change and
 * reorder them. Every signed-in route works on the lists stored under the caller's own id, so the
 * id of another user's list is answered as unknown. Changes replace the codes of the stored list
 * object, which later reads then see. Seeding runs once on loading and again on reset.
 */
import { findSecurity, securities } from '../../market/securities';
import { Reply, signedIn, type Service } from '../../service';
import { readPhone, users, type User } from '../../world';

interface Watchlist {
  sectorId: string;
  sectorName: string;
  codes: string[];
}

/** The last one has left the market: nobody knows its name any more. */
const SEEDED =
  '600519.SH 300750.SZ 601318.SH 0700.HK 002594.SZ 600036.SH 688981.SH NVDA.O 9988.HK 510300.SH 601899.SH 002714.SZ 000725.SZ 600019.SH 600087.SH';

let lists = new Map<string, Watchlist[]>();
let count = 0;

function create(user: User, sectorName: string, codes: string[] = []): Watchlist {
  count += 1;
  // The counter is shared by all users, so ids don't repeat between them: the first list after
  // seeding starts is 6001, the next 6002.
  const list = { sectorId: String(6000 + count), sectorName, codes };
  // The user's array is replaced by a longer one with the new list at its end, so the first list
  // stays first; firstWatchlist and lengthen depend on that.
  lists.set(user.userid, [...(lists.get(user.userid) ?? []), list]);
  return list;
}

function seed(): void {
  // Map and counter start over together, so the seeded lists get the same ids after each reset.
  lists = new Map();
  count = 0;
  create(users[0], '我的自选', SEEDED.split(' '));
  create(users[1], '我的自选');
}
seed();

/** The codes of the one that opens by itself. */
export const firstWatchlist = (userId: string): string[] => lists.get(userId)?.[0]?.codes ?? [];

const done = (data: unknown = null) => ({ code: 0, success: true, message: '', data });
const refused = (message: string) => ({ code: 400, success: false, message });

/**
 * The id is compared as text, so 6001 and "6001" find the same list, and a missing id finds none.
 */
const listOf = (user: User, sectorId: unknown) =>
  lists.get(user.userid)?.find((list) => list.sectorId === String(sectorId));

const isCodeList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((code) => typeof code === 'string');

function lengthen({ body }: { body: unknown }) {
  const count = Number((Object(body) as { count?: unknown }).count);
  const list = lists.get(readPhone().user.userid)?.[0];
  // The range is tested positively and then negated because a missing count becomes NaN, which
  // fails both comparisons and is refused. Asking for "below 0 or above the length" would let NaN
  // through.
  if (!list || !(count >= 0 && count <= securities.length))
    return new Reply(400, { message: `count is at most ${securities.length}` });
  list.codes = securities.slice(0, count).map(({ code }) => code);
  return new Reply(204);
}

const BASE = '/api/assets/custom-sector';

/** The watchlists of each user. */
export const service: Service = {
  routes: {
    [`GET ${BASE}/basic-info`]: signedIn((_call, user) =>
      done((lists.get(user.userid) ?? []).map(({ sectorId, sectorName }) => ({ sectorId, sectorName }))),
    ),
    [`GET ${BASE}/elements`]: signedIn(({ query }, user) => {
      const list = listOf(user, query.get('sectorId'));
      if (!list) return refused('没有这个自选板块');
      return done(list.codes.map((code) => ({ zoltCode: code, secName: findSecurity(code)?.name ?? '' })));
    }),
    [`POST ${BASE}/sectors`]: signedIn(({ body }, user) => {
      const { sectorName } = Object(body) as { sectorName?: unknown };
      const name = typeof sectorName === 'string' ? sectorName.trim() : '';
      if (!name) return refused('请输入板块名称');
      if (lists.get(user.userid)?.some((list) => list.sectorName === name)) return refused('板块名称已存在');
      return done({ sectorId: create(user, name).sectorId });
    }),
    [`POST ${BASE}/elements/adjust`]: signedIn(({ body }, user) => {
      const { sectorId, addList, removeList, addTop } = Object(body) as Record<string, unknown>;
      const list = listOf(user, sectorId);
      if (!list || !isCodeList(addList) || !isCodeList(removeList)) return refused('没有这个自选板块');
      const unknown = addList.find((code) => !findSecurity(code));
      if (unknown) return refused(`没有这只证券：${unknown}`);
      // Added codes are taken out of the old places first, so adding one that is already there
      // moves it. With A, B, C and C added, addTop gives C, A, B. A code in both lists stays.
      const kept = list.codes.filter((code) => !removeList.includes(code) && !addList.includes(code));
      list.codes = addTop ? [...addList, ...kept] : [...kept, ...addList];
      return done();
    }),
    [`POST ${BASE}/elements/sort`]: signedIn(({ body }, user) => {
      const { sectorId, sort } = Object(body) as Record<string, unknown>;
      const list = listOf(user, sectorId);
      if (!list || !isCodeList(sort)) return refused('没有这个自选板块');
      // The new order must hold exactly the stored codes, duplicates included; otherwise a client
      // with an outdated list would bring back or lose entries. Copies are sorted, so neither list
      // is reordered by the check.
      if ([...sort].sort().join() !== [...list.codes].sort().join())
        return refused('列表已变化，请刷新后重试');
      list.codes = sort;
      return done();
    }),
    'POST /local/watchlist': lengthen,
  },
  reset: seed,
};
