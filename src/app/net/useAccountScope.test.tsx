// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { invalidateAccountScope } from './accountScope';
import { useAccountScopeGuard } from './useAccountScope';

let user = 'ann';
const reset = vi.fn();
let shown: ReturnType<typeof useAccountScopeGuard>;

function Screen() {
  const guard = useAccountScopeGuard(reset);
  useEffect(() => {
    shown = guard;
  });
  return null;
}

beforeEach(() => {
  user = 'ann';
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: user }) };
});

it('lets through only the newest load of the same account on a living screen', async () => {
  await drawn(<Screen />);
  const { guard, revision } = shown;

  const older = guard('records');
  const newer = guard('records');
  const other = guard('tasks');
  expect([older(), newer(), other()]).toEqual([false, true, true]);

  user = 'bob';
  expect(newer()).toBe(false);
  expect(reset).not.toHaveBeenCalled();
  await act(() => void invalidateAccountScope());
  expect(reset).toHaveBeenCalledOnce();
  expect(shown.revision).not.toBe(revision);

  const last = guard('records');
  await drawn(null);
  expect(last()).toBe(false);
});
