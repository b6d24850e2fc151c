// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from './drawn';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { type BusyActionRunner, useBusyAction } from './useBusyAction';

const reset = vi.fn();
let shown: BusyActionRunner;

function Screen() {
  const runner = useBusyAction(reset);
  useEffect(() => {
    shown = runner;
  });
  return null;
}

/** An action that ends when the test says so. */
function pendingAction() {
  let finish = (_result: string) => undefined as void;
  const action = vi.fn(() => new Promise<string>((resolve) => (finish = resolve)));
  return { action, finish: (result: string) => finish(result) };
}

beforeEach(async () => {
  reset.mockClear();
  await drawn(<Screen />);
});

it('runs one action at a time and tells its outcome', async () => {
  const { action, finish } = pendingAction();
  const onSuccess = vi.fn();
  let first!: Promise<boolean>;
  await act(async () => void (first = shown.run('a', action, { onSuccess })));
  expect(shown.busyId).toBe('a');
  expect(await shown.run('b', action)).toBe(false);
  await act(async () => finish('done'));
  expect(await first).toBe(true);
  expect(action).toHaveBeenCalledOnce();
  expect(onSuccess).toHaveBeenCalledWith('done', expect.any(Function));
  expect(shown.busyId).toBeNull();
});

it('does nothing without consent, and hands over a failure', async () => {
  const action = vi.fn().mockRejectedValue('reason');
  const onError = vi.fn();
  await act(async () => {
    expect(await shown.run('a', action, { confirm: async () => false })).toBe(false);
    expect(action).not.toHaveBeenCalled();
    expect(await shown.run('a', action, { confirm: async () => true, onError })).toBe(false);
  });
  expect(onError).toHaveBeenCalledWith('reason', expect.any(Function));
  expect(shown.busyId).toBeNull();
});

it.each([
  ['the same user', 1],
  ['somebody else', 0],
])('tells %s how an action ended whose screen has gone', async (_reader, times) => {
  const [tell, onSuccess, onError, lookAgain] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  const [saving, refusal] = [pendingAction(), pendingAction()];
  const refused = async () => {
    throw new Error(await refusal.action());
  };
  const ends = [shown.run('save', saving.action, { tell, onSuccess })];
  await drawn(<Screen key="next" />);
  ends.push(shown.run('save', refused, { onError }));
  await drawn(null);
  if (!times) invalidateAccountScope();
  window.addEventListener('orvex:page-visible', lookAgain);
  saving.finish('saved');
  refusal.finish('refused');
  await Promise.all(ends);
  window.removeEventListener('orvex:page-visible', lookAgain);
  expect(tell).toHaveBeenCalledTimes(times);
  expect(onError).toHaveBeenCalledTimes(times);
  expect(lookAgain).toHaveBeenCalledTimes(2 * times);
  expect(onSuccess).not.toHaveBeenCalled();
});

it('forgets a running action when the account changes', async () => {
  const old = pendingAction();
  const next = pendingAction();
  const onSuccess = vi.fn();
  await act(async () => void shown.run('old', old.action, { onSuccess }));
  await act(() => void invalidateAccountScope());
  expect(reset).toHaveBeenCalledOnce();
  await act(async () => void shown.run('next', next.action));
  await act(async () => old.finish('late'));
  expect(onSuccess).not.toHaveBeenCalled();
  expect(shown.busyId).toBe('next');
});
