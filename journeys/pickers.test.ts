import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { ask, compose } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const BOX = '#zolt-orvex-textarea';
const SUGGESTIONS = '[data-testid=composer-suggestion-popover]';
const CHIPS = '[data-testid=chat-input-tags]';

/** From one of the application's pages to its host. */
interface Message {
  action: string;
  visible?: boolean;
  state?: object;
}

const openAddSheet = (page: Page) => page.click('.composer-add-trigger');
it('takes a skill and a security that were typed for along with the question', async () => {
  const page = await open();
  await page.click(BOX);
  await page.keyboard.type('/财报速');
  await page.click('[data-testid=skill-dropdown-item]');
  await page.keyboard.type('#600519', { delay: 30 });
  await page.click('[data-stock-code="600519.SH"]');
  expect(await page.inputValue(BOX)).toBe('');
  expect((await requests('/api/assets/stock-search')).map(({ query }) => query.key)).toEqual(['600519']);

  // What nothing matches is text, not a list without entries.
  await page.keyboard.type('/zzz');
  await page.waitForSelector(SUGGESTIONS, { state: 'hidden' });

  const sent = page.waitForRequest((request) => new URL(request.url()).pathname === '/api/a2a');
  await ask(page, '怎么看');
  const { params } = (await sent).postDataJSON() as { params: { message: { parts: { text?: string }[] } } };
  expect(params.message.parts[0].text).toBe('{股票：贵州茅台|600519.SH}{技能：财报速读}怎么看');
});

it.each([
  ['#', 'mao tai', '茅台', '[data-stock-code="600519.SH"]'],
  ['/', 'cai bao', '财报', '[data-testid=skill-dropdown-item] >> text=财报速读'],
  ['@', 'hong guan', '宏观', '[data-expert-name=macro_strategist]'],
])('finds what is composed behind %s on an iPhone', async (sign, letters, word, choice) => {
  const page = await open({ host: 'ios' });
  await page.click(BOX);
  await page.keyboard.type(sign);
  await compose(page, letters, word);
  await page.click(choice);
  await page.waitForSelector(`${CHIPS} >> text=${word}`);
  expect(await page.inputValue(BOX)).toBe('');
});

it('offers what is typed for as a sheet elsewhere, which gives the caret back and stays away', async () => {
  const page = await open({ route: '/zoltGPT' });
  await page.fill(BOX, '前后');
  await page.tap(BOX);
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.type('#');
  await page.tap('.composer-picker-panel .composer-add-title');
  await page.waitForSelector('.composer-picker-panel', { state: 'detached' });
  await page.keyboard.type('1');
  expect(await page.inputValue(BOX)).toBe('前#1后');
  expect(await page.locator('.composer-picker-panel').count()).toBe(0);
});

it('opens a file chooser within the tap', async () => {
  const page = await open({ host: 'none' });
  await openAddSheet(page);
  const chooser = page.waitForEvent('filechooser');
  await page.click('[data-testid=composer-add-document]');
  expect((await chooser).isMultiple()).toBe(true);
  await page.waitForSelector('.composer-add-panel', { state: 'detached' });
});

it('has the host add files that its own layer was tapped for: the page may open no chooser then', async () => {
  const page = await open({
    prepare: (chat) =>
      chat.addInitScript(() => {
        const able = { delivery: 'file-input', multiple: true, accept: true, capture: true };
        const capabilities = JSON.stringify({ protocol: 'orvex-file-chooser', version: 1, ...able });
        window.orvexFileChooser = { getCapabilities: () => capabilities };
        window.__orvexComposerPageSupported = true;
        const detail = { action: 'pick', name: 'document' };
        const pick = () => window.dispatchEvent(new CustomEvent('orvex:composer-page-action', { detail }));
        const postMessage = (message: unknown) => void ((message as Message).visible && setTimeout(pick));
        window.webkit = { messageHandlers: { orvexRemake: { postMessage } } };
      }),
  });
  for (const count of [1, 2]) {
    await openAddSheet(page);
    await expect.poll(() => page.locator('.files-box >> text=PDF · ').count()).toBe(count);
  }
});

it('hands the conversation to an expert, after a list that failed at first', async () => {
  await control('faults', [{ match: '/api/v0/sk/agent/configs', status: 500, times: 1 }]);
  const page = await open({ lang: 'en-US' });
  await openAddSheet(page);
  await page.click('text=Experts');
  await page.click('text=Unable to load. Retry');
  await page.click('.composer-expert-search-toggle');
  await page.keyboard.type('RATES');
  await page.click('[data-expert-name=macro_strategist]');
  await page.waitForSelector(`${CHIPS} >> text=Macro Strategist`);
  await page.waitForSelector('.composer-add-panel', { state: 'detached' });
  await page.click(`${CHIPS} [data-testid=chat-expert-tag]`);
  await page.waitForSelector(`${CHIPS} >> text=Macro Strategist`, { state: 'detached' });
});

it('chooses in the host’s own layer, where a second page draws the sheet', async () => {
  const sheet = await open({ host: 'ios', route: '/native-composer-add-page' });
  const page = await open({
    host: 'ios',
    prepare: (chat) => chat.addInitScript('window.__orvexComposerPageSupported = true'),
  });
  // The host hands on what the two pages say to each other.
  const link = async (from: Page, handler: string, hear: (message: Message) => Promise<void>) => {
    await from.exposeFunction('say', hear);
    await from.evaluate((name) => {
      const { say } = window as unknown as { say: (message: unknown) => void };
      Object(window.webkit?.messageHandlers)[name].postMessage = say;
    }, handler);
  };
  const tell = (to: Page, event: string, detail?: object) =>
    to.evaluate(
      ([name, data]) =>
        void window.dispatchEvent(new CustomEvent(`orvex:composer-page-${name}`, { detail: data })),
      [event, detail] as const,
    );
  await link(page, 'orvexRemake', async ({ action, visible, state }) => {
    if (action !== 'composerAddPage') return;
    await (visible ? tell(sheet, 'open', { requestId: 'r1', ...state }) : tell(sheet, 'hide'));
  });
  await link(sheet, 'orvexComposerPage', (message) => tell(page, 'action', message));

  await openAddSheet(page);
  await sheet.click('text=技能');
  await sheet.click('[data-testid=skill-dropdown-item] >> text=估值模型');
  await page.waitForSelector(`${CHIPS} >> text=估值模型`);
  expect(await page.isVisible('.composer-add-panel')).toBe(false);
  await sheet.waitForSelector('.composer-add-panel', { state: 'detached' });
});
