import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { addDaysToDate, beijingToday, beijingToUtcText } from './beijingTime';
import { buildAmtgListBody, buildLiveSearchBody, meetingTimeRange } from './meetingQueries';

beforeEach(() => vi.useFakeTimers({ now: Date.parse('2024-05-09T23:30:00Z') }));
afterEach(() => vi.useRealTimers());

it('counts days as Beijing does', () => {
  expect(beijingToday()).toBe('2024-05-10');
  expect(addDaysToDate('2024-02-28', 2)).toBe('2024-03-01');
  expect(addDaysToDate('2024-2-28', 2)).toBe('');
  expect(['2024-05-01T00:00:00', '2024-05-01'].map((text) => beijingToUtcText(text))).toEqual([
    '2024-04-30 16:00:00',
    '2024-05-01',
  ]);
});

it.each<[string, Parameters<typeof meetingTimeRange>[0], (string | undefined)[]]>([
  ['around today', { timeMode: 'near3' }, ['2024-05-07 00:00:00', '2024-05-13 23:59:59']],
  [
    'backwards',
    { timeMode: 'custom', customStartDate: '2024-05-03', customEndDate: '2024-05-01' },
    ['2024-05-01 00:00:00', '2024-05-03 23:59:59'],
  ],
  [
    'one day',
    { timeMode: 'custom', customDate: '2024-05-03' },
    ['2024-05-03 00:00:00', '2024-05-03 23:59:59'],
  ],
  ['bounds', { timeMode: 'today', minStartTime: 'x' }, ['x', undefined]],
  ['any time', { timeMode: 'all', customStartDate: '2024-05-03' }, [undefined, undefined]],
])('filters by time: %s', (_name, query, [startTime, endTime]) => {
  expect(meetingTimeRange(query)).toEqual({ startTime, endTime });
});

const sent = (body: object) => JSON.parse(JSON.stringify(body)) as object;

it('asks for public meetings in UTC', () => {
  expect(sent(buildLiveSearchBody({ timeMode: 'near3', type: '7', status: 'live', industry: 'x' }))).toEqual({
    pageNum: 1,
    pageSize: 50,
    searchScope: 'ALL',
    includeNetworkResource: true,
    filtered: true,
    liveStates: [2],
    propertyIds: [7],
    minStartTime: '2024-05-06 16:00:00',
    maxStartTime: '2024-05-13 15:59:59',
  });
  expect(buildLiveSearchBody({ scope: 'network' }).searchScope).toBe('NETWORK_RESOURCE');
});

it('asks for the user’s records', () => {
  const common = { pageNum: 1, pageSize: 50, sortUploadTime: 0, sortStatus: 0 };
  expect(sent(buildAmtgListBody('booked', {}))).toEqual({ ...common, statusList: [1, 2, 3] });
  expect(sent(buildAmtgListBody('uploads', { keyword: 'a' }))).toEqual({
    ...common,
    searchWord: 'a',
    relationTypes: [6],
  });
});
