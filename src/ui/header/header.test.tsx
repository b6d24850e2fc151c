// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { RouteAppHeader, type RouteAppHeaderProps } from './RouteAppHeader';
import { setRouteHeaderVisible } from './routeHeaderSwitch';
import { useNativePageHeader } from './useRouteAppHeader';

const place = document.body;

it.each<[string, Partial<RouteAppHeaderProps>, string[]]>([
  ['back', {}, ['back: goes back']],
  ['another action in its place', { onLeftAction: () => undefined }, ['menu: does nothing']],
  ['both', { onLeftAction: () => undefined, preserveBack: true }, ['back: goes back', 'menu: does nothing']],
  ['neither', { onLeftAction: () => undefined, preserveBack: true, showBack: false }, []],
])('offers %s at the left end', async (_name, props, expected) => {
  const onBack = vi.fn();
  await drawn(<RouteAppHeader title="Files" onBack={onBack} {...props} />);
  const buttons = [...place.querySelectorAll<HTMLButtonElement>('button')].filter((button) =>
    button.querySelector('svg'),
  );
  const found = buttons.map((button) => {
    onBack.mockClear();
    button.click();
    const icon = button.querySelector('svg')?.dataset.headerIcon;
    return `${icon}: ${onBack.mock.calls.length ? 'goes back' : 'does nothing'}`;
  });
  expect(found).toEqual(expected);
});

function Screen({ name, heard }: { name: string; heard: (name: string) => void }) {
  const { showRouteAppHeader } = useNativePageHeader({ title: name, onBack: () => heard(name) });
  return showRouteAppHeader ? 'own header' : null;
}

it('hands the host’s left button back to the screen underneath, whichever leaves first', async () => {
  setRouteHeaderVisible(false);
  const heard = vi.fn();
  const setShowMenuIcon = vi.fn();
  window.zlobject = { setShowMenuIcon };
  window.clickMenuIcon = () => heard('chat');
  const show = (...names: string[]) =>
    drawn(names.map((name) => <Screen key={name} name={name} heard={heard} />));
  const tap = () => {
    heard.mockClear();
    window.clickMenuIcon?.();
    return heard.mock.calls[0][0] as unknown;
  };

  await show('list', 'detail');
  expect([tap(), document.title]).toEqual(['detail', 'detail']);
  await show('list');
  expect(tap()).toBe('list');
  await show('list', 'detail');
  await show('detail');
  expect(tap()).toBe('detail');
  await show();
  expect(tap()).toBe('chat');
  expect(setShowMenuIcon).toHaveBeenLastCalledWith('1');
});

it('follows the switch of the test centre', async () => {
  setRouteHeaderVisible(false);
  await drawn(<Screen name="list" heard={vi.fn()} />);
  expect(place.textContent).toBe('');
  await act(async () => void setRouteHeaderVisible(true));
  expect(place.textContent).toBe('own header');
});
