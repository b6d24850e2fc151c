// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { invalidateMeetingLists } from '../cache/meetingCacheInvalidation';
import { readCalendarMarks } from '../cache/meetingCalendarMarks';
import { meetingService } from '../meetingService.fixture';
import { computeMeetingListPageState } from './fetchMeetingListPage';
import { loadMeetingList } from './loadMeetingList';
import {
  extendMeetingListCoverage,
  getMeetingListCacheStatus,
  storeMeetingListSnapshot,
} from './meetingListCache';
import { wholeSnapshot } from './MeetingListSnapshot';
import { mergeMeetingRecords, sortMeetingsByStart } from './mergeMeetingRecords';
import { normalizeMeeting } from '../../records/normalizeMeeting';

const NOW = Date.parse('2024-05-10T04:00:00Z');

let service: ReturnType<typeof meetingService>;
let users = 0;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
  service = meetingService();
  service.phone.userid = `user ${(users += 1)}`;
  service.phone.session = `session ${users}`;
});
afterEach(() => {
  service.close();
  vi.useRealTimers();
});

const page = (list: object[], more: object = {}) => ({ code: 0, data: { list, ...more } });
interface Row {
  liveId?: number;
  amtgId?: number;
  relationType?: number;
  title?: string;
}
const at = (liveId: number, day: number, more: Row = {}) => ({
  liveId,
  startTime: `2024-05-${String(day).padStart(2, '0')} 02:00:00`,
  currentState: day < 10 ? 3 : 1,
  ...more,
});
const listened = at(0, 9, { liveId: undefined, amtgId: 1, relationType: 2, title: '周会' });
const booked = at(5, 12, { amtgId: 2, relationType: 4 });

/** What a list shows, by number. */
const ids = (list: { id: string }[]) => list.map(({ id }) => id);
const ownLists = (mine: Row[], favorites: object[] = []) => {
  service.answers.queryAmtgListV2 = ({ relationTypes }) =>
    page(
      mine.filter((row) => (relationTypes as unknown[]).includes(row.relationType)),
      { totalPage: 1 },
    );
  service.answers.queryMyFavorites = () => page(favorites, { totalPage: 1 });
};
const requests = () =>
  ['queryAmtgListV2', 'queryMyFavorites', 'search'].reduce(
    (sum, name) => sum + service.asked(name).length,
    0,
  );
const onDay = (day: string) =>
  ({
    scope: 'mine',
    filters: { timeMode: 'custom', customStartDate: day, customEndDate: day },
  }) as const;

describe('the user’s own list', () => {
  it('is loaded once, and days only filter it', async () => {
    ownLists([listened, booked], [at(5, 12), at(6, 3)]);
    const { list, snapshot } = await loadMeetingList({ scope: 'mine' });
    expect(ids(list)).toEqual(['live:6', 'amtg:1', 'amtg:2']);
    expect(snapshot?.membershipRecords).toHaveLength(4);
    const asked = requests();
    for (const [day, expected] of Object.entries({
      '2024-05-09': ['amtg:1'],
      '2024-05-10': [],
      '2024-05-12': ['amtg:2'],
    })) {
      expect(ids(getMeetingListCacheStatus(onDay(day)).entry?.value.records ?? [])).toEqual(expected);
      expect(ids((await loadMeetingList(onDay(day))).list)).toEqual(expected);
    }
    expect(requests()).toBe(asked);
    expect(readCalendarMarks({ scope: 'mine' }, '2024-05-01', '2024-05-31')).toEqual({
      records: ['2024-05-03', '2024-05-09', '2024-05-12'].map((date) => ({ date })),
      missing: [],
    });
    await loadMeetingList(onDay('2024-05-09'), { force: true });
    expect(requests()).toBeGreaterThan(asked);
  });

  it('shows samples of the same time when it is empty, but none to who searches', async () => {
    ownLists([]);
    service.answers.search = ({ minStartTime }) =>
      page(minStartTime ? [at(9, 10)] : [1, 2, 2, 3, 4].map((liveId) => at(liveId, 10)));
    expect(ids((await loadMeetingList({ scope: 'mine' })).list)).toEqual(['live:1', 'live:2', 'live:3']);
    expect((await loadMeetingList(onDay('2024-05-10'))).list).toMatchObject([
      { id: 'live:9', isSample: true },
    ]);
    expect((await loadMeetingList({ scope: 'mine', keyword: 'x' })).list).toEqual([]);
  });

  it('shows no samples beside a meeting of one’s own', async () => {
    ownLists([]);
    service.answers.search = () => page([at(9, 12)]);
    expect((await loadMeetingList(onDay('2024-05-12'))).list).toMatchObject([{ isSample: true }]);
    ownLists([booked]);
    await loadMeetingList({ scope: 'mine' }, { force: true });
    expect(ids((await loadMeetingList(onDay('2024-05-12'))).list)).toEqual(['amtg:2']);
  });

  it('fails as a whole, and keeps what is there', async () => {
    ownLists([booked]);
    await loadMeetingList({ scope: 'mine' });
    service.answers.queryMyFavorites = () => ({ code: 500, msg: '繁忙' });
    vi.setSystemTime(NOW + 300_000);
    await expect(loadMeetingList({ scope: 'mine' })).rejects.toThrow('繁忙');
    expect(getMeetingListCacheStatus({ scope: 'mine' })).toMatchObject({ fresh: false, complete: true });
  });

  it('never ends for a service that never does', async () => {
    service.answers.queryAmtgListV2 = () => page([booked], { totalPage: 5, pageNum: 1 });
    await expect(loadMeetingList({ scope: 'uploads' })).rejects.toThrow('会议列表增量刷新分页超过安全上限');
    expect(service.asked('queryAmtgListV2')).toHaveLength(100);
  });

  it('takes the newer list when a change has overtaken it', async () => {
    ownLists([booked]);
    const favorites = service.answers.queryMyFavorites;
    service.answers.queryMyFavorites = (...call) => {
      service.answers.queryMyFavorites = favorites;
      ownLists([listened]);
      invalidateMeetingLists(['mine']);
      return favorites(...call);
    };
    expect(ids((await loadMeetingList({ scope: 'mine' })).list)).toEqual(['amtg:1']);
  });
});

describe('a public list', () => {
  const kept = [7, 9, 12].map((day) => normalizeMeeting(at(day, day)));

  it('is refreshed around today', async () => {
    storeMeetingListSnapshot({}, { ...wholeSnapshot(kept), pageInfo: { pageNum: 1, totalPage: 6 } });
    expect(getMeetingListCacheStatus({})).toMatchObject({
      fresh: true,
      complete: false,
      todayCovered: false,
    });
    service.answers.search = ({ minStartTime }) =>
      page(minStartTime === '2024-05-08 16:00:00' ? [at(10, 10)] : [at(12, 13), at(14, 14)], {
        totalPage: 1,
      });
    const { snapshot } = await loadMeetingList({}, { dynamicRefresh: true });
    expect(service.asked('search').map(({ body }) => [body.minStartTime, body.maxStartTime])).toEqual([
      ['2024-05-08 16:00:00', '2024-05-10 15:59:59'],
      ['2024-05-10 16:00:00', undefined],
    ]);
    expect(snapshot?.records.map(({ id, date }) => `${id} ${date}`)).toEqual([
      'live:7 2024-05-07',
      'live:10 2024-05-10',
      'live:12 2024-05-13',
      'live:14 2024-05-14',
    ]);
    expect(getMeetingListCacheStatus({})).toMatchObject({ complete: false, todayCovered: true });

    // What was still to come then has been held by now.
    vi.setSystemTime(NOW + 4 * 86_400_000);
    await loadMeetingList({}, { dynamicRefresh: true });
    expect(service.asked('search')[2].body.minStartTime).toBe('2024-05-09 16:00:00');
  });

  it('covers today when it is said to', () => {
    storeMeetingListSnapshot({}, wholeSnapshot(kept));
    expect(extendMeetingListCoverage({})?.coverage).toEqual({ throughDate: '2024-05-10' });
    expect(extendMeetingListCoverage({ scope: 'history' })).toBeUndefined();
  });
});

it.each([
  [{ requestedPageNum: 3, responsePageNum: 2, responseTotalPage: 5, listLength: 10 }, [3, 5, false]],
  [{ requestedPageNum: 3, responseTotalPage: 5, listLength: 0 }, [3, 3, true]],
  [{ requestedPageNum: 2, listLength: 50 }, [2, 2, false]],
  [{ requestedPageNum: Number.NaN, responsePageNum: 5, responseTotalPage: 5, listLength: 1 }, [5, 5, true]],
])('knows where it stands after %j', (facts, [pageNum, totalPage, reachedEnd]) => {
  expect(computeMeetingListPageState(facts)).toEqual({ pageNum, totalPage, reachedEnd });
});

it('merges by any name that two records share, and orders by start', () => {
  const base = [normalizeMeeting(at(1, 9)), normalizeMeeting({ liveId: 2, title: 'old', venue: 'here' })];
  const merged = mergeMeetingRecords(base, [
    normalizeMeeting({ liveId: 2, title: 'new' }),
    normalizeMeeting(at(3, 8)),
  ]);
  expect(merged.map(({ id, title }) => `${id} ${title}`)[1]).toBe('live:2 new');
  expect(ids(sortMeetingsByStart(merged))).toEqual(['live:3', 'live:1', 'live:2']);
});
