// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import type { Meeting } from '../records/Meeting';
import { normalizeMeeting } from '../records/normalizeMeeting';
import { normalizePopularRows } from './before/readPopularMeetings';
import { addSearchHistory, clearSearchHistory, getSearchHistory } from './before/searchHistory';
import { matchMeetingsLocally } from './found/matchMeetingsLocally';
import { buildDisplayGroups, emptySearchGroup, mergeGroupPage } from './found/MeetingSearchGroup';

/**
 * The space in the id shows that it is encoded in the storage key, as "a%20b".
 */
const me = { userId: 'a b' };
const historyKey = (scope: string) => `orvex-meeting-search:v1:a%20b:search:${scope}`;

/**
 * The fields are laid over the normalized record, so a test can set values that normalizing would
 * not produce from the raw ones.
 */
const live = (liveId: number, fields: object = {}): Meeting => ({
  ...normalizeMeeting({ liveId, title: `会议${liveId}`, currentState: 3 }),
  ...fields,
});
const ids = (list: readonly Meeting[]) => list.map(({ id }) => id.replace('live:', '')).join(' ');

// The histories live in localStorage and would otherwise carry over, as the tests share one user.
beforeEach(() => localStorage.clear());

// The eleventh keyword pushes out k1. Adding k5 again only moves it to the front, so the list
// stays at ten and still ends with k2.
it('keeps the last ten keywords, each once, the latest first', () => {
  for (let number = 1; number <= 11; number += 1) addSearchHistory(me, ` k${number} `);
  addSearchHistory(me, 'k5');
  expect(getSearchHistory(me).join(' ')).toBe('k5 k11 k10 k9 k8 k7 k6 k4 k3 k2');
  expect([getSearchHistory({ userId: '' }), addSearchHistory({ userId: '' }, 'x')]).toEqual([[], []]);
});

// The list 'all' is read before 'mine', which puts a ahead of b. The number, the blank word and
// the damaged text each drop out without spoiling the rest.
it('takes over the histories of the single lists until there is one for all', () => {
  localStorage.setItem(historyKey('mine'), '["b", "a", 3]');
  localStorage.setItem(historyKey('all'), '["a", " "]');
  localStorage.setItem(historyKey('ai'), '{damage');
  expect(getSearchHistory(me)).toEqual(['a', 'b']);
  // Clearing stores an empty history instead of removing the key; otherwise the single lists would
  // be read again and their words come back.
  clearSearchHistory(me);
  expect(getSearchHistory(me)).toEqual([]);
});

it.each([
  ['letters of either case', 'catl', '2'],
  ['words that go on in the next member', '周会 华东', '1'],
  ['everything, the latest first and those without a time last', '', '2 1 4 3'],
  ['nothing', '茅台', ''],
])('finds %s among one’s own meetings', (_name, keyword, found) => {
  // The undated record stands first here to show that sorting moves it to the end. The sample
  // contains CATL too, yet stays out of every result.
  const records = [
    live(4, { id: 'live:3', liveId: 3, startTime: '' }),
    live(1, { title: '策略周会', organization: '华东证券', startTime: '2026-05-01 10:00:00' }),
    live(2, { organization: 'CATL', startTime: '2026-05-02T09:00:00' }),
    live(4, { startTime: '2026-04-02 09:00:00' }),
    live(5, { isSample: true, organization: 'CATL' }),
  ];
  expect(ids(matchMeetingsLocally(records, keyword, 1, 20).list)).toBe(found);
});

// Page 3 takes the hits from 40 up to 60, of which 5 exist. Page 4 is empty but still reports
// three pages.
it('turns 45 hits into three pages', () => {
  const records = Array.from({ length: 45 }, (_, index) => live(index + 1));
  const pages = [1, 2, 3, 4].map((number) => matchMeetingsLocally(records, '会议', number, 20));
  expect(pages.map(({ list, totalPage }) => [list.length, totalPage])).toEqual([
    [20, 3],
    [20, 3],
    [5, 3],
    [0, 3],
  ]);
});

// With a count only the numbers decide: 2 < 3 goes on, 2 < 2 doesn't. Without one, a page of two
// rows is full, and goes on only if at least one of them is new.
it.each([
  ['as the service counts its pages', 3, [3], '1 2 3', true],
  ['on the last page', 2, [2, 3], '1 2 3', false],
  ['by a full page that brings something, without a count', 0, [2, 3], '1 2 3', true],
  ['no more when a page without a count only repeats', 0, [1, 2], '1 2', false],
])('goes on %s', (_name, totalPage, next, rows, hasMore) => {
  const first = { ...emptySearchGroup(), rows: [live(1), live(2)], pageNum: 1 };
  const page = { list: next.map((id) => live(id)), totalPage, total: 0, pageNum: 2, pageSize: 2 };
  const merged = mergeGroupPage(first, page, 2, 2);
  expect([ids(merged.rows), merged.hasMore]).toEqual([rows, hasMore]);
});

// Row 2 starts later than row 1, so it stands first once both are favourites. The last case passes
// an empty list, not undefined: the favourites are known to be none, so row 1 leaves the own
// meetings despite its stored flag and shows among the public ones.
it('shows each meeting once, a favourite among one’s own as long as it is one', () => {
  const group = (...rows: Meeting[]) => ({ ...emptySearchGroup(), rows, pageNum: 1 });
  const own = live(1, { isFavorite: true, startTime: '2026-05-01 10:00:00' });
  const found = [live(1), live(2, { startTime: '2026-05-02 10:00:00' }), live(3)];
  const groups = { mine: group(own), uploads: group(), all: group(...found) };
  const shown = (...favorites: Meeting[]) => {
    const { mine, all } = buildDisplayGroups(groups, favorites);
    return [ids(mine.rows), ids(all.rows)];
  };
  const favorite = (id: number) => live(id, { isFavorite: true });
  expect(shown(favorite(1), favorite(2))).toEqual(['2 1', '3']);
  expect(shown(favorite(1))).toEqual(['1', '2 3']);
  expect(shown()).toEqual(['', '1 2 3']);
});

// Row 5 has a blank title and drops out, and the second row 3 loses to the first despite its later
// time. 30 February is no date, so row 2 joins row 4 at the end, in the order given.
it('takes each popular meeting once, the latest first, at most twenty', () => {
  const at = (liveId: number, startTime: string, title = 'm') => live(liveId, { startTime, title });
  const rows = [
    at(1, '2026-05-01 10:00:00'),
    at(2, '2026-02-30 10:00:00'),
    at(3, '2026-05-03 10:00:00'),
    at(4, 'soon'),
    at(5, '2026-05-05 10:00:00', ' '),
    at(3, '2026-05-09 10:00:00'),
  ];
  expect(ids(normalizePopularRows([null, ...rows]))).toBe('3 1 2 4');
  // None of these has a start time, so the limit holds for undated rows as well.
  const many = Array.from({ length: 25 }, (_, index) => live(index + 1));
  expect(normalizePopularRows(many)).toHaveLength(20);
});
