// @vitest-environment jsdom
import { act, useLayoutEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { useScheduledTasks } from './useScheduledTasks';

/** What the service gets asked, and how each question is answered. */
let answers: ((reply: unknown) => Promise<void>)[];
let tasks: ReturnType<typeof useScheduledTasks>;

const shown = () =>
  tasks.data?.map(({ name, status }) => `${name} ${status}`).join(', ') ?? (tasks.status as string);
const list = [
  { id: 1, title: 'A', status: 1 },
  { id: 2, title: 'B', status: 1 },
];

function Screen() {
  const current = useScheduledTasks();
  useLayoutEffect(() => {
    tasks = current;
  });
  return null;
}

const comeBack = () =>
  act(async () => {
    for (const name of ['focus', 'orvex:page-visible', 'orvex:page-visible'])
      window.dispatchEvent(new Event(name));
    await vi.advanceTimersByTimeAsync(500);
  });

beforeEach(async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  answers = [];
  vi.stubGlobal(
    'fetch',
    () =>
      new Promise((resolve) => {
        answers.push((reply) => act(async () => resolve(new Response(JSON.stringify(reply)))));
      }),
  );
  await drawn(<Screen />);
});
afterEach(async () => {
  vi.useRealTimers();
});

it('lets a return join the load that is under way', async () => {
  await comeBack();
  expect(answers).toHaveLength(1);
  await answers[0](list);
  expect(shown()).toBe('A active, B active');
  await comeBack();
  expect(answers).toHaveLength(2);
});

it('keeps what the user has changed when an older list arrives, and the list when none does', async () => {
  await answers[0](list);
  await comeBack();
  await act(async () => {
    tasks.noteChange({ ...list[0], status: 2 });
    tasks.noteChange({ ...list[1], status: 3 });
  });
  expect(shown()).toBe('A paused');
  await answers[1](list);
  expect(shown()).toBe('A paused');
  await comeBack();
  await answers[2]({ code: 500 });
  expect(shown()).toBe('A paused');
  // Changed elsewhere since.
  await comeBack();
  await answers[3]([list[0]]);
  expect(shown()).toBe('A active');
});
