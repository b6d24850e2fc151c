// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import { NativeComposerAddPage } from './NativeComposerAddPage';

/**
 * What the page has posted to the host, in order; emptied before each test.
 */
let said: { action: string; requestId?: string }[];

/**
 * Plays the host, whose requests reach the page as window events.
 */
const tell = (name: string, detail?: object) =>
  act(async () => void window.dispatchEvent(new CustomEvent(`orvex:composer-page-${name}`, { detail })));
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const menu = (requestId: string) => ({
  requestId,
  kind: 'work-list-actions',
  menuId: 'm1',
  title: 'Menu',
  actions: [{ id: 'open', label: 'Open' }],
});
/**
 * A text that no button bears is passed over, so a second press does no harm once the sheet has
 * gone.
 */
const press = (text: string) =>
  act(async () =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent === text)?.click(),
  );
/**
 * One string per message, such as "ready b". "prepared" carries no id, and `trim` takes away the
 * space left over.
 */
const actions = () => said.map(({ action, requestId }) => `${action} ${requestId ?? ''}`.trim());

beforeEach(async () => {
  // Frames stand still, as in a web view that isn't shown yet.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The callback never runs, so "ready" can come only from the 150 ms timer that backs up the
  // frames.
  vi.stubGlobal('requestAnimationFrame', () => 1);
  initTranslations('en-US');
  said = [];
  const postMessage = (message: unknown) => void said.push(message as { action: string });
  window.webkit = { messageHandlers: { orvexComposerPage: { postMessage } } };
  await drawn(<NativeComposerAddPage />);
  // The sheet's code loads beside the clock.
  await import('~/ui/sheet/ActionSheet');
});
afterEach(async () => {
  vi.useRealTimers();
});

// The second opening undoes the first one's wait before its timer has fired, so "ready a" is never
// posted.
it('gets only the last of two requests ready', async () => {
  await tell('open', menu('a'));
  await tell('open', menu('b'));
  await wait(500);
  expect(actions()).toEqual(['prepared', 'ready b']);
});

// The first press ends the request; the second press and the sheet's closing then find no open id
// and are refused.
it('reports a choice and nothing after it', async () => {
  await tell('open', menu('a'));
  await wait(500);
  await press('Open');
  await press('Open');
  await wait(2000);
  expect(actions()).toEqual(['prepared', 'ready a', 'select a']);
  expect(said[2]).toMatchObject({
    menuId: 'm1',
    selection: { kind: 'work-list-actions', menuId: 'm1', actionId: 'open' },
  });
});

// `menu` sets no `cancelText`, so the button bears the sheet's own label. The long wait gives the
// delayed close notice time to come, and shows that it comes once.
it('reports a sheet that was closed once, also where its animation never ends', async () => {
  await tell('open', menu('a'));
  await wait(500);
  await press('取消');
  await wait(2000);
  expect(actions()).toEqual(['prepared', 'ready a', 'close a']);
});

// The address arrives encoded within the path and has to leave decoded, with its own query intact.
// `slice(2)` skips "prepared" and "ready".
it('hands an article on to the page underneath, and makes way for it', async () => {
  await tell('open', { requestId: 'a', kind: 'h5-sheet', descriptor: { type: 'citation' } });
  await wait(500);
  const path = `/news/original?url=${encodeURIComponent('https://news.example/1?a=b')}`;
  const event = new CustomEvent('orvex:open-news', { cancelable: true, detail: { path } });
  await act(async () => void window.dispatchEvent(event));
  await wait(2000);
  expect(event.defaultPrevented).toBe(true);
  expect(said.slice(2)).toMatchObject([
    { action: 'content-action', name: 'open-news', payload: { url: 'https://news.example/1?a=b' } },
    { action: 'close' },
  ]);
});

// Hiding cancels the close notice that the press has set going and clears the open id, so no
// "close" follows.
it('says nothing more about a request that the host has withdrawn', async () => {
  await tell('open', menu('a'));
  await wait(500);
  await press('取消');
  await tell('hide');
  await wait(2000);
  expect(actions()).toEqual(['prepared', 'ready a']);
});
