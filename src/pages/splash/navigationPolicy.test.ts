// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { navigationPolicy } from './navigationPolicy';

const scroller = document.documentElement;
Object.defineProperties(scroller, {
  scrollHeight: { value: 5000 },
  clientHeight: { value: 800 },
  scrollTop: { value: 0, writable: true },
  scrollLeft: { value: 0, writable: true },
});

/** A page 1000 px down, and somebody who uses it. */
function openPage() {
  document.body.innerHTML =
    '<p>text</p><button><i>go</i></button><input><div role="dialog" aria-modal="true" hidden>';
  scroller.scrollTop = 1000;
  scroller.scrollLeft = 0;
  const told: string[] = [];
  const policy = navigationPolicy((message) =>
    told.push(message.action === 'visibility' ? (message.hidden ? 'hide' : 'show') : 'left'),
  );
  let [x, y] = [100, 500];
  const touch = (type: string, selector: string) =>
    ({ type, target: document.querySelector(selector), touches: [{ clientX: x, clientY: y }] }) as never;
  const user = {
    press: (selector = 'p') => policy.begin(touch('touchstart', selector)),
    move(dy: number, dx = 0) {
      [x, y] = [x + dx, y + dy];
      policy.move(touch('touchmove', 'p'));
    },
    release: (selector = 'p', type = 'touchend') => policy.end(touch(type, selector)),
    scroll(by: number, sideways = 0) {
      scroller.scrollTop += by;
      scroller.scrollLeft += sideways;
      policy.scroll({ target: document } as never);
    },
    /** The finger moves, and the page with it. */
    drag(by: number) {
      user.move(-Math.sign(by) * 20);
      user.scroll(by);
    },
    tap(selector: string) {
      user.press(selector);
      user.release(selector);
      policy.click({ target: document.querySelector(selector) } as never);
    },
  };
  return { policy, user, told };
}
type Opened = ReturnType<typeof openPage>;

beforeEach(() => history.replaceState(null, '', '/'));

it.each<[string, (page: Opened) => void, string]>([
  ['23 px onwards are too little', ({ user }) => user.drag(23), ''],
  ['24 px onwards hide the bar', ({ user }) => user.drag(24), 'hide'],
  ['short ways add up', ({ user }) => [12, 12].forEach(user.drag), 'hide'],
  ['11 px back are too little', ({ user }) => [24, -11].forEach(user.drag), 'hide'],
  ['12 px back show it', ({ user }) => [24, -12].forEach(user.drag), 'hide show'],
  ['the top shows it at once', ({ user }) => [24, -5, -1100].forEach(user.drag), 'hide show'],
  ['a trembling finger moves nothing', ({ user }) => (user.move(-8), user.scroll(100)), ''],
  ['one that moves does', ({ user }) => (user.move(-9), user.scroll(100)), 'hide'],
  ['a sideways swipe doesn’t count', ({ user }) => (user.move(-10, 20), user.drag(100)), ''],
  ['nor does what goes sideways', ({ user }) => (user.move(-20), user.scroll(30, 9), user.drag(100)), ''],
  ['a step counts once', ({ user }) => (user.move(-20), user.scroll(5), user.scroll(100)), ''],
  [
    'a page that swings back uses the step up',
    ({ user }) => (user.drag(24), user.move(-20), user.scroll(-20), user.scroll(-20)),
    'hide',
  ],
  ['the page glides on by itself', ({ user }) => (user.move(-20), user.release(), user.scroll(100)), ''],
  [
    'the browser takes the finger over',
    ({ user }) => (user.release('p', 'pointercancel'), user.drag(24)),
    'hide',
  ],
])('%s', (_name, act, expected) => {
  const page = openPage();
  page.user.press();
  act(page);
  expect(page.told.join(' ')).toBe(expected);
});

it.each<[string, (page: Opened) => void, string]>([
  [
    'a tap on a button, and on another',
    ({ user }) => (user.tap('i'), user.tap('input')),
    'hide show left left',
  ],
  [
    'a press that moved away',
    ({ user, policy }) => {
      user.press('i');
      user.move(9);
      user.release('i');
      policy.click({ target: document.querySelector('i') } as never);
    },
    'hide show hide',
  ],
  [
    'a press that was cancelled',
    ({ user, policy }) => {
      user.press('i');
      user.release('i', 'pointercancel');
      policy.click({ target: document.querySelector('i') } as never);
    },
    'hide show hide',
  ],
  [
    'a new address',
    ({ policy }) => (history.pushState(null, '', '/next'), policy.routeChanged(), policy.routeChanged()),
    'hide show left',
  ],
  [
    'the phone’s word',
    ({ policy }) => policy.nativeState({ detail: { disabled: true } } as never),
    'hide show',
  ],
])('after %s', (_name, act, expected) => {
  const page = openPage();
  page.user.press();
  page.user.drag(24);
  act(page);
  page.user.press();
  [-100, 100].forEach(page.user.drag);
  expect(page.told.join(' ')).toBe(expected);
});

it('lets the page change its address before anybody has touched it', () => {
  const { policy, told } = openPage();
  history.pushState(null, '', '/next');
  policy.routeChanged();
  expect(told).toEqual([]);
});

it.each<[string, (page: Opened, isOn: boolean) => void]>([
  [
    'somebody writes',
    ({ policy }, isOn) =>
      isOn ? policy.focusIn({ target: document.querySelector('input') } as never) : policy.focusOut(),
  ],
  [
    'a dialog is open',
    ({ policy }, isOn) => {
      document.querySelector<HTMLElement>('[role=dialog]')!.hidden = !isOn;
      policy.pageChanged();
    },
  ],
  ['the phone wants it', ({ policy }, paused) => policy.nativeState({ detail: { paused } } as never)],
])('keeps the bar while %s', (_name, set) => {
  const page = openPage();
  page.user.press();
  page.user.drag(24);
  set(page, true);
  page.user.drag(100);
  expect(page.told).toEqual(['hide', 'show']);
  set(page, false);
  page.user.press();
  page.user.drag(24);
  expect(page.told).toEqual(['hide', 'show', 'hide']);
});
