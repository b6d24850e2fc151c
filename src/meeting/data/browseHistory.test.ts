// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { getBrowseHistory, recordMeetingView } from './browseHistory';

const me = { userId: 'a b' };
const see = (liveId: number, title = `m${liveId}`) =>
  recordMeetingView(me, { id: `live:${liveId}`, liveId, title });
const titles = (user = me) => getBrowseHistory(user).map(({ title }) => title);

beforeEach(() => localStorage.clear());

it('keeps the last ten meetings, each once, for each user', () => {
  for (let id = 1; id <= 11; id += 1) see(id);
  see(5);
  expect(titles()).toEqual(['m5', 'm11', 'm10', 'm9', 'm8', 'm7', 'm6', 'm4', 'm3', 'm2']);
  expect(titles({ userId: 'b' })).toEqual([]);
});

it('leaves out what can’t be opened, and reads nothing into damage', () => {
  see(0);
  see(1, ' ');
  expect(titles()).toEqual([]);
  see(1);
  localStorage.setItem(localStorage.key(0)!, '[null, 3, {"title": "x"}]');
  expect(titles()).toEqual([]);
});
