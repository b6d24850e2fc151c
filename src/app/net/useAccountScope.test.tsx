// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, it, vi } from 'vitest';
import { invalidateAccountScope } from './accountScope';
import { useAccountScopeGuard } from './useAccountScope';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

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
  const root = createRoot(document.createElement('div'));
  await act(() => root.render(<Screen />));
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
  await act(() => root.unmount());
  expect(last()).toBe(false);
});
