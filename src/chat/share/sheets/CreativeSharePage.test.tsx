// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import { CreativeSharePage } from './CreativeSharePage';

let said: string[];

const tell = (name: string, detail?: object) =>
  act(async () => void window.dispatchEvent(new CustomEvent(`orvex:composer-page-${name}`, { detail })));
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const tap = (selector: string, text = '') =>
  act(async () =>
    [...document.querySelectorAll<HTMLElement>(selector)]
      .find(({ textContent }) => textContent?.includes(text))
      ?.click(),
  );
const share = (requestId: string) => ({ requestId, name: 'Bonds' });

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  initTranslations('en-US');
  said = [];
  const postMessage = (message: unknown) => {
    const { action, selection = '', requestId = '' } = message as Record<string, string>;
    said.push(`${action} ${selection} ${requestId}`.replace(/\s+/g, ' ').trim());
  };
  window.webkit = { messageHandlers: { orvexComposerPage: { postMessage } } };
  await drawn(<CreativeSharePage />);
});
afterEach(async () => {
  vi.useRealTimers();
});

it('tells of a closed sheet once, though its animation never ends', async () => {
  await tell('open', share('a'));
  await tap('.adm-mask');
  await tap('.adm-mask');
  expect(said).toEqual(['prepared']);
  await wait(2000);
  expect(said).toEqual(['prepared', 'close a']);
});

it('answers with a choice and with nothing after it', async () => {
  await tell('open', share('a'));
  await tap('button', 'Moments');
  await tap('button', 'Send to client');
  await tap('.adm-mask');
  await wait(2000);
  expect(said).toEqual(['prepared', 'select timeline a']);
});

it('owes nothing for what the host has hidden or replaced', async () => {
  await tell('open', share('a'));
  await tap('.adm-mask');
  await tell('hide');
  await wait(2000);
  await tell('open', share('b'));
  await tap('.adm-mask');
  const options = [{ key: 'en-US', label: 'English' }];
  await tell('open', { requestId: 'c', kind: 'settings-choice', title: 'Language', options });
  await wait(2000);
  await tap('[role=radio]', 'English');
  await wait(2000);
  expect(said).toEqual(['prepared', 'select en-US c']);
});
