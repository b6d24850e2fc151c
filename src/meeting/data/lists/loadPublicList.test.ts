// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { normalizeMeetingListQuery } from '../cache/meetingCacheKeys';
import { meetingCacheRevision } from '../cache/meetingCache';
import { invalidateMeetingLists } from '../cache/meetingCacheInvalidation';
import { recordRangeMarks } from '../cache/meetingCalendarMarks';
import { meetingService } from '../meetingService.fixture';
import { loadCalendarRangeMarks } from './loadCalendarRangeMarks';
import { loadMeetingList } from './loadMeetingList';
import { loadNextPage, loadPublicList } from './loadPublicList';
import { getMeetingListCacheStatus } from './meetingListCache';

const NOW = Date.parse('2024-05-10T04:00:00Z');
const MINUTE = 60_000;
const all = normalizeMeetingListQuery({ scope: 'all' });

let service: ReturnType<typeof meetingService>;
let users = 0;
beforeEach(() => {
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
  service = meetingService();
  service.phone.userid = `reader ${(users += 1)}`;
  service.phone.session = `session of reader ${users}`;
  // Nine pages with a meeting each, from the 13th back.
  service.answers.search = ({ pageNum }) => ({
    code: 0,
    data: {
      list: [{ liveId: pageNum, startTime: `2024-05-${14 - Number(pageNum)} 02:00:00` }],
      totalPage: 9,
      pageNum,
    },
  });
});
afterEach(() => {
  service.close();
  vi.useRealTimers();
});

const pagesAsked = () => service.asked('search').map(({ body }) => body.pageNum);

it('reads all meetings up to today, and goes on from there', async () => {
  const { records, pageInfo } = await loadPublicList(all);
  expect([records.length, pageInfo]).toEqual([4, { pageNum: 4, totalPage: 9 }]);
  expect(getMeetingListCacheStatus(all)).toMatchObject({ complete: false, todayCovered: true });
  await loadPublicList(all, {
    there: { records: [], totalCount: 0, pageInfo: { pageNum: 7, totalPage: 9 } },
  });
  expect(pagesAsked()).toEqual([1, 2, 3, 4, 8]);
});

it('asks for a page again that a change has overtaken', async () => {
  const { search } = service.answers;
  service.answers.search = (...call) => {
    service.answers.search = search;
    invalidateMeetingLists(['all']);
    return search(...call);
  };
  await loadPublicList(normalizeMeetingListQuery({ scope: 'network' }));
  expect(pagesAsked()).toEqual([1, 1]);
});

it('shows nobody half a list: who comes back waits for the same load', async () => {
  const { search } = service.answers;
  let again: ReturnType<typeof loadPublicList> | undefined;
  service.answers.search = (body, request) => {
    if (body.pageNum === 3) {
      expect(getMeetingListCacheStatus(all).entry).toBeUndefined();
      again = loadPublicList(all);
    }
    return search(body, request);
  };
  const list = await loadPublicList(all);
  expect(await again).toBe(list);
  expect(pagesAsked()).toEqual([1, 2, 3, 4]);
});

it('keeps both a refresh and the page that comes meanwhile', async () => {
  const shown = await loadNextPage(all, await loadPublicList(all));
  const { search } = service.answers;
  const reply = (liveId: number, day: string) => ({
    code: 0,
    data: { list: [{ liveId, startTime: `${day} 02:00:00` }], totalPage: 1 },
  });
  const ids = () => getMeetingListCacheStatus(all).entry?.value.records.map(({ liveId }) => liveId);
  const refresh = () => loadMeetingList(all, { dynamicRefresh: true });
  const during = async (
    act: () => Promise<unknown>,
    other: () => Promise<unknown>,
    isHeld: (body: object) => boolean,
  ) => {
    let release = () => {};
    const held = new Promise<void>((resolve) => {
      release = resolve;
    });
    service.answers.search = async (body, request) => {
      if (isHeld(body)) await held;
      return body.minStartTime ? reply(20, '2024-05-20') : search(body, request);
    };
    const first = act();
    await other();
    release();
    await first;
  };
  const isRefresh = (body: object) => 'minStartTime' in body;
  await during(refresh, () => loadNextPage(all, shown), isRefresh);
  expect(ids()).toEqual(expect.arrayContaining([6, 20]));
  await during(
    () => loadNextPage(all, shown),
    refresh,
    (body) => !isRefresh(body),
  );
  expect(ids()).toEqual(expect.arrayContaining([6, 20]));
});

it('brings as many pages as the reader has had', async () => {
  await loadPublicList(normalizeMeetingListQuery({ scope: 'network' }), { pages: 3 });
  expect(pagesAsked()).toEqual([1, 2, 3]);
});

it('asks for the days that nobody knows, and for those to come every half hour', async () => {
  const load = () => loadCalendarRangeMarks({ scope: 'all' }, '2024-05-06', '2024-05-12');
  service.answers.search = () => ({
    code: 0,
    data: { list: [{ liveId: 1, startTime: '2024-05-11 02:00:00' }], totalPage: 1 },
  });
  recordRangeMarks({ scope: 'all' }, [{ date: '2024-05-06' }], '2024-05-06', '2024-05-08');
  const revision = meetingCacheRevision();
  expect(await load()).toEqual({ records: [{ date: '2024-05-06' }, { date: '2024-05-11' }], missing: [] });
  vi.setSystemTime(NOW + 29 * MINUTE);
  await load();
  vi.setSystemTime(NOW + 30 * MINUTE);
  await load();
  expect(service.asked('search').map(({ body }) => body.minStartTime)).toEqual([
    '2024-05-08 16:00:00',
    '2024-05-09 16:00:00',
  ]);
  // Whoever shows the marks would begin anew for ever.
  expect(meetingCacheRevision()).toBe(revision);
});
