import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { type PageOptions, useWorld } from './harness';

const { open, control } = useWorld();

const TEXT = '茅台的市盈率';
/** Long enough for the button that opens the whole page. */
const LONG_TEXT = TEXT.repeat(60);

interface Layer {
  host?: PageOptions['host'];
  text?: string;
  /** Needs an answer on the page. */
  hasAnswer?: boolean;
  opener: string;
  /** Seen while the layer is open. */
  layer: string;
  /** Without a button of its own it closes by a tap beside it. */
  closer?: string;
}

const addSheet = {
  opener: '.composer-add-trigger',
  layer: '.composer-add-panel',
  closer: '[aria-label=关闭]',
};

it.each<[string, Layer]>([
  ['the add sheet on Android', { ...addSheet, host: 'android' }],
  ['the add sheet on iOS', { ...addSheet, host: 'ios' }],
  ['the add sheet on HarmonyOS', { ...addSheet, host: 'harmony' }],
  ['the add sheet without a host', { ...addSheet, host: 'none' }],
  ['the drawer', { opener: '[aria-label=历史对话]', layer: '.session-drawer' }],
  [
    'the whole page for a question',
    {
      text: LONG_TEXT,
      opener: '[aria-label=全屏输入]',
      layer: '.expand-box-input',
      closer: '.expand-box-close',
    },
  ],
  [
    'the choice of rounds to share',
    { hasAnswer: true, opener: '[name=share]', layer: 'text=已选择 1 轮对话', closer: 'text=取消' },
  ],
  [
    'the complaint about an answer',
    {
      hasAnswer: true,
      opener: '[name=dislike]',
      layer: '.chat-feedback-form',
      closer: '[role=dialog] [aria-label=关闭]',
    },
  ],
])('%s closes by one step back, and leaves none behind when it closes otherwise', async (_name, layer) => {
  const { host, text = TEXT, hasAnswer = false, opener, closer } = layer;
  await control('agent', { eventGapMs: 0 });
  const page = await open({ host });
  if (hasAnswer) {
    await ask(page, '谢谢');
    await answered(page);
  }
  await page.fill('#zolt-orvex-textarea', text);
  // While somebody writes, a mask lies over the page.
  await page.tap('.wm-modal-mask', { position: { x: 5, y: 100 } });
  const address = page.url();
  const isOpen = (state: 'visible' | 'detached') => page.waitForSelector(layer.layer, { state });

  await page.tap(opener);
  await isOpen('visible');
  await page.goBack();
  await isOpen('detached');
  expect(page.url()).toBe(address);
  expect(await page.textContent('#zolt-orvex-textarea')).toContain(text);

  await page.tap(opener);
  await isOpen('visible');
  if (closer) await page.tap(closer);
  else await page.touchscreen.tap(385, 400);
  await isOpen('detached');
  await onPageItself(page);
  await leavesForGood(page);
});

/** The browser's driver takes a new address of the same page for the end of the step. */
async function leavesForGood(page: Page): Promise<void> {
  await page.goBack();
  await expect.poll(() => page.url()).toBe('about:blank');
}

/** Nobody taps again as soon as a browser does. */
const onPageItself = (page: Page) => page.waitForFunction(() => !history.state?.layerHeight);

it('leaves no step without a page behind', async () => {
  const page = await open();
  const openSheet = async () => {
    await page.tap('.composer-add-trigger');
    await page.waitForSelector('.composer-add-panel');
  };
  // The page is loaded anew under an open layer.
  await openSheet();
  await page.reload();
  await onPageItself(page);
  // Somebody looks for the closed layer by a step forward.
  await openSheet();
  await page.goBack();
  await page.waitForSelector('.composer-add-panel', { state: 'detached' });
  await page.goForward();
  await onPageItself(page);
  // A layer opens another page.
  const first = await page.evaluate(() => history.state.idx);
  await page.tap('[aria-label=历史对话]');
  await page.tap('.session-drawer__new');
  await page.waitForFunction((before) => history.state.idx > before, first);
  await page.waitForSelector('.session-drawer', { state: 'detached' });

  await page.goBack();
  expect(await page.evaluate(() => history.state.idx)).toBe(first);
  await leavesForGood(page);
});
