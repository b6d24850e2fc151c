// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { beforeEach, expect, it } from 'vitest';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { drawn } from '~/ui/drawn';
import { useMeetingPageView } from './useMeetingPageView';

let view: ReturnType<typeof useMeetingPageView>;
function Page() {
  const now = useMeetingPageView();
  useEffect(() => {
    view = now;
  });
  return null;
}

async function visit(address: string, state?: object) {
  const [pathname, search = ''] = address.split('?');
  const router = createMemoryRouter(
    [
      { path: '/meeting', Component: Page },
      { path: '/elsewhere', element: null },
    ],
    { initialEntries: [{ pathname, search: `?${search}`, state }] },
  );
  await drawn(<RouterProvider router={router} key={address + JSON.stringify(state)} />);
  return {
    go: (to: string | number, options?: object) =>
      act(async () => (typeof to === 'number' ? router.navigate(to) : router.navigate(to, options))),
    address: () => router.state.location.pathname + router.state.location.search,
  };
}
const choose = (scope: typeof view.scope) => act(async () => view.selectScope(scope));
const shown = () => `${view.tab} ${view.scope}`;

// What somebody else has left.
beforeEach(() => void invalidateAccountScope());

it('steps back from the lists that the address names', async () => {
  const page = await visit('/meeting?lang=en');
  await choose('all');
  expect([shown(), page.address()]).toEqual(['all all', '/meeting?lang=en']);
  await choose('ai');
  expect([shown(), page.address()]).toEqual(['all ai', '/meeting?lang=en&view=ai']);
  await page.go(-1);
  expect(shown()).toBe('all all');
  await choose('network');
  await choose('uploads');
  expect([shown(), page.address()]).toEqual(['uploads uploads', '/meeting?lang=en']);
});

it('remembers how each list is looked at', async () => {
  const page = await visit('/meeting');
  await act(async () => view.changeView({ displayMode: 'calendar' }));
  await choose('all');
  expect(view.view.displayMode).toBe('list');
  await page.go('/elsewhere');
  await page.go('/meeting');
  expect(shown()).toBe('all all');
  await choose('mine');
  expect(view.view.displayMode).toBe('calendar');
});

it('goes to the uploads when it is sent there, but not when one steps back', async () => {
  const page = await visit('/meeting?view=ai', { uploadRecords: true });
  expect(shown()).toBe('uploads uploads');
  await choose('mine');
  await page.go('/elsewhere');
  await page.go(-1);
  expect(shown()).toBe('mine mine');
});
