// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { coveredRanges, type MarksAnswer, useRemoteMarks } from './useRemoteMarks';

let marks: ReturnType<typeof useRemoteMarks>;
const onAction = vi.fn();
function Calendar({ answer }: { answer?: MarksAnswer }) {
  const now = useRemoteMarks(undefined, answer, onAction);
  useEffect(() => {
    marks = now;
  });
  return null;
}
const answer = (id: string, start: string, end: string, date: string): MarksAnswer => ({
  id,
  start,
  end,
  records: [{ date }],
  missing: [],
});
const asked = () => onAction.mock.calls.map(([{ payload }]) => Object.values(payload as object).join(' '));

beforeEach(() => {
  initTranslations('zh-CN');
  vi.useFakeTimers();
  onAction.mockClear();
});

it.each<[string, [string, string][], string[]]>([
  ['nothing', [['2024-05-01', '2024-05-31']], []],
  ['a hole', [['2024-05-03', '2024-05-04']], ['2024-05-01 2024-05-02', '2024-05-05 2024-05-31']],
  ['the end', [['2024-05-01', '2024-05-30']], ['2024-05-31 2024-05-31']],
])('knows which days are known: %s', (_name, missing, covered) =>
  expect(
    coveredRanges({ start: '2024-05-01', end: '2024-05-31', records: [], missing }).map((range) =>
      range.join(' '),
    ),
  ).toEqual(covered),
);

it('asks whoever has opened it, one time after the other, and never for too many days', async () => {
  await drawn(<Calendar />);
  const loads = Promise.allSettled([
    marks.loadDays('2024-01-01', '2024-04-30'),
    marks.loadDays('2024-05-01', '2024-05-10'),
  ]);
  await act(async () => undefined);
  expect(asked()).toEqual(['calendar-1 2024-01-01 2024-04-02']);
  await drawn(<Calendar answer={answer('calendar-1', '2024-01-01', '2024-04-02', '2024-01-05')} />);
  await drawn(<Calendar answer={answer('calendar-2', '2024-04-03', '2024-04-30', '2024-04-05')} />);
  await drawn(<Calendar answer={{ id: 'calendar-3', error: true }} />);
  expect((await loads).map(({ status }) => status)).toEqual(['fulfilled', 'rejected']);
  expect(['2024-01-05', '2024-04-05', '2024-04-06'].map(marks.hasMeeting)).toEqual([true, true, false]);
  expect(['2024-04-30', '2024-05-01'].map(marks.isUnknown)).toEqual([false, true]);
});

it('leaves out what one has scrolled past', async () => {
  await drawn(<Calendar />);
  const months = ['2024-05', '2024-06', '2024-07'].map((month) =>
    marks.loadDays(`${month}-01`, `${month}-28`),
  );
  await drawn(<Calendar answer={answer('calendar-1', '2024-05-01', '2024-05-28', '2024-05-02')} />);
  await drawn(<Calendar answer={answer('calendar-2', '2024-07-01', '2024-07-28', '2024-07-02')} />);
  await Promise.all(months);
  expect(asked()).toEqual(['calendar-1 2024-05-01 2024-05-28', 'calendar-2 2024-07-01 2024-07-28']);
});

it.each([
  ['nobody answers', () => vi.advanceTimersByTime(90_000), 'Calendar request timed out'],
  ['it is closed', () => drawn(null), 'Calendar closed'],
])('gives up when %s', async (_name, happen, reason) => {
  await drawn(<Calendar />);
  const load = marks.loadDays('2024-05-01', '2024-05-10');
  const outcome = expect(load).rejects.toThrow(reason);
  await act(async () => undefined);
  await happen();
  await outcome;
});
