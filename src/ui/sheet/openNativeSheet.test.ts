// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { showToast } from '../showToast';
import { openNativeSheet } from './openNativeSheet';

const shown = vi.hoisted(() => vi.fn());
vi.mock('antd-mobile', () => ({ Toast: { show: shown } }));

interface Message {
  operation: string;
  clientId: string;
}

let messages: Message[];
const note = { type: 'note', data: { text: 'a' } };

beforeEach(() => {
  messages = [];
  window.__orvexComposerPageVersion = 2;
  const postMessage = (message: unknown) => void messages.push(message as Message);
  window.webkit = { messageHandlers: { orvexRemake: { postMessage } } };
});
afterEach(() => {
  delete window.webkit;
  window.location.hash = '';
});

const operations = () => messages.map(({ operation }) => operation);
const hostSays = (detail: object) =>
  window.dispatchEvent(
    new CustomEvent('orvex:composer-page-action', {
      detail: { clientId: messages.at(-1)?.clientId, ...detail },
    }),
  );

it('leaves to the page what the host can’t show', () => {
  const circular: { self?: object } = {};
  circular.self = circular;
  expect(openNativeSheet({ ...note, nativeVersion: 3 })).toBeUndefined();
  expect(openNativeSheet({ type: 'note', data: circular })).toBeUndefined();
  expect(messages).toEqual([]);
});

it('sends an update only when something has changed', () => {
  const sheet = openNativeSheet(note);
  sheet?.update({ ...note });
  sheet?.update({ ...note, title: 'New' });
  sheet?.update({ ...note, title: 'New' });
  sheet?.close();
  sheet?.update(note);
  expect(operations()).toEqual(['open', 'update', 'close']);
});

it('takes toasts to the sheet that hides them, and keeps them for the page where it closes', async () => {
  const sheet = openNativeSheet(note);
  await showToast('No', { icon: 'fail' });
  sheet?.update({ ...note, title: 'New' });
  const toast = { id: 1, text: 'No', icon: 'fail' };
  expect(messages.slice(1)).toMatchObject([
    { state: { descriptor: { ...note, toast } } },
    { state: { descriptor: { title: 'New', toast } } },
  ]);
  sheet?.close();
  await vi.waitFor(() => expect(shown).toHaveBeenCalledExactlyOnceWith({ content: 'No', icon: 'fail' }));
});

it('closes the sheet that is open before it opens another one', () => {
  const onClose = vi.fn();
  openNativeSheet(note, { onClose });
  openNativeSheet(note);
  expect(operations()).toEqual(['open', 'close', 'open']);
  expect(onClose).toHaveBeenCalledExactlyOnceWith({ action: 'close' });
});

it('reports only links that lead to the web', () => {
  const onAction = vi.fn();
  openNativeSheet(note, { onAction });
  hostSays({ action: 'open-url', url: 'javascript:alert(1)' });
  hostSays({ action: 'open-url', url: 'HTTPS://a.example' });
  hostSays({ action: 'open-url', url: 'https://b.example', clientId: 'another' });
  expect(onAction.mock.calls.map(([{ url }]) => url)).toEqual(['HTTPS://a.example']);
});

it.each([
  [
    'opens the first article once the reader has closed the sheet',
    '',
    '#/news/original?url=https%3A%2F%2Fa.example%2F1',
  ],
  ['opens no article after the reader went elsewhere', '#/files', '#/files'],
])('%s', (_name, hash, expected) => {
  openNativeSheet(note);
  hostSays({ action: 'content-action', name: 'open-news', payload: { url: 'https://a.example/1' } });
  hostSays({ action: 'content-action', name: 'open-news', payload: { url: 'https://a.example/2' } });
  expect(window.location.hash).toBe('');
  window.location.hash = hash;
  hostSays({ action: 'close' });
  expect(window.location.hash).toBe(expected);
});
