import { expect, it } from 'vitest';
import { normalizeMeeting } from '../records/normalizeMeeting';
import { groupByDay } from './groupByDay';
import { sortMeetingTypes } from './sortMeetingTypes';

it('puts the latest day first, and what has no time last', () => {
  const at = (liveId: number, startTime?: string) => normalizeMeeting({ liveId, startTime });
  const days = groupByDay([
    at(1),
    at(2, '2024-05-10 01:00:00'),
    // In Beijing it is the next day.
    at(3, '2024-05-10 16:30:00'),
    at(4, '2024-05-10 02:00:00'),
  ]);
  expect(days.map(({ day, meetings }) => `${day} ${meetings.map(({ liveId }) => liveId).join()}`)).toEqual([
    '2024-05-11 3',
    '2024-05-10 4,2',
    'undated 1',
  ]);
});

it('orders types by their Chinese names, and leaves out what can’t be asked for', () => {
  const type = (key: string, sortLabel = '其他', label = 'Any') => ({ key, label, sortLabel });
  const sorted = sortMeetingTypes([
    type('7'),
    type(' 7 '),
    type('0'),
    type('-1'),
    type('abc'),
    type('12', '宏观研究'),
    type('3', '业绩发布'),
  ]);
  expect(sorted.map(({ key }) => key)).toEqual(['3', '12', '7']);
});
