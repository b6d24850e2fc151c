import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { type PageOptions, useWorld } from './harness';

const { open, control } = useWorld();

const TEXT = '茅台的市盈率';
/** Long enough for the button that opens the whole page. */
const LONG_TEXT = TEXT.repeat(20);

interface Layer {
  host?: PageOptions['host'];
  text?: string;
  /** Needs an answer on the page. */
  hasAnswer?: boolean;
  opener: string;
  /** Seen while the layer is open. */
  layer: string;
  closer: string;
}

const addSheet = { opener: '.composer-add-trigger', layer: '.composer-add-panel', closer: '[aria-label=关闭]' };

it.each<[string, Layer]>([
  ['the add sheet on Android', { ...addSheet, host: 'android' }],
  ['the add sheet on iOS', { ...addSheet, host: 'ios' }],
  ['the add sheet on HarmonyOS', { ...addSheet, host: 'harmony' }],
  ['the add sheet without a host', { ...addSheet, host: 'none' }],
  [
    'the drawer',
    { opener: '[aria-label=历史对话]', layer: '.session-drawer', closer: '.session-drawer__new' },
  ],
  [
    'the whole page for a question',
    {
      text: LONG_TEXT,
      opener: '[aria-label=全屏输入]',
      layer: '.expand-box-input',
      closer: '.expand-box-close',
    },
  ],
  ['the choice of rounds to share', { hasAnswer: true, opener: '[aria-label=share]', layer: 'text=已选择 1 轮对话', closer: 'text=取消' }],
  [
    'the complaint about an answer',
    {
      hasAnswer: true,
      opener: '[aria-label=dislike]',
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
  // While somebody writes, a mask lies over the answers.
  if (hasAnswer) await page.tap('.wm-modal-mask', { position: { x: 5, y: 100 } });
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
  await page.tap(closer);
  await isOpen('detached');
  await onPageItself(page);
  await page.goBack();
  expect(page.url()).toBe('about:blank');
});

/** Nobody taps again as soon as a browser does. */
const onPageItself = (page: Page) => page.waitForFunction(() => !history.state?.layerHeight);
