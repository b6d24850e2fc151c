// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { appStore } from '~/chat/engine/store/store';
import { testAnswer } from '~/chat/render/steps/testAnswer';

const { draw, find, press, texts, until } = testAnswer();

const holding = (date: string, code: string) => ({ date, code, name: code, value: 0.1234 });
/**
 * Set by a test before it opens a section; the stubbed fetch reads it at the time of the call.
 */
let currentState: unknown;
/**
 * Sections are drawn into this element and not inside the component, which is why inPanel searches
 * here.
 */
const panel = document.createElement('div');
panel.id = 'artifacts-parts';

beforeEach(() => {
  document.body.append(panel);
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: string }) => {
    const { id, method, params } = JSON.parse(body);
    expect([method, params]).toEqual(['queryEditInfo', { id: 'n0', versionFlag: false }]);
    // The result is an array, of which the loader takes the first entry. When currentState is
    // undefined, JSON leaves the member out and the loader returns null.
    return Response.json({ jsonrpc: '2.0', id, result: [{ currentState }] });
  });
  // The component takes its client from the store; without one the loader would return null and
  // send nothing.
  appStore.dispatch(a2aActions.setA2AClient(createAgentClient()));
});
afterEach(() => panel.remove());

const drawReport = (properties: object) => draw([['StrategyBackTestPdf', { ...properties }]]);
const inPanel = (selector: string) =>
  [...panel.querySelectorAll(selector)].map((element) => element.textContent);

it('offers the sections it knows, folded as the agent last said', async () => {
  // "other" has no entry among the sections and must get no button.
  const buttonList = ['getDetail', 'other', 'strategyInstruction'];
  await drawReport({ buttonList });
  const isFolded = () => find('.answer-main-content')?.hidden;
  expect(texts('.moreItem')).toEqual(['DetailSimulation details', 'StrategyStrategy manual']);
  expect(isFolded()).toBe(true);
  await press('.collapse-btn');
  expect(isFolded()).toBe(false);
  // The fold follows the agent only when collapsed differs from the value before. It was true by
  // default, so it has to turn false before a new true can fold the list again.
  await drawReport({ buttonList, collapsed: false });
  await drawReport({ buttonList, collapsed: true });
  expect(isFolded()).toBe(true);
});

it('shows what was held on each date, the newest first', async () => {
  // Out of order and with a one-digit month, so that neither the given order nor a sort by text
  // would pass.
  const dates = ['2025-9-30', '2025-10-31', '2025-12-31', '2025-11-28'];
  currentState = { portfolioHoldingsData: dates.map((date) => holding(date, `held ${date}`)) };
  await drawReport({ buttonList: ['portfolioHoldings'] });
  await press('.moreItem');
  await until(() => expect(inPanel('.orvex-ph-quick-btn')).toEqual(['12/31', '11/28', '10/31']));
  // Only the row of the newest date: position 01, the code, the same text as name, and 0.1234 as
  // 12.34%.
  expect(inPanel('.orvex-ph-list-row')).toEqual(['01held 2025-12-31held 2025-12-3112.34%']);

  const tap = (selector: string) => act(async () => panel.querySelector<HTMLElement>(selector)?.click());
  await tap('.orvex-ph-calendar-btn');
  // The last item is the oldest date, which has no quick button.
  await tap('.orvex-ph-dropdown-item:last-child');
  expect(inPanel('.orvex-ph-list-row')).toEqual([expect.stringContaining('2025-9-30')]);
  // The dropdown is closed again, but its button stays marked because the selected date isn't
  // among the quick ones.
  expect(panel.querySelector('.orvex-ph-calendar-btn')?.classList).toContain('active');
});

it('says when a report cannot be had', async () => {
  currentState = undefined;
  await drawReport({ buttonList: ['portfolioHoldings'] });
  await press('.moreItem');
  await until(() => expect(panel.textContent).toBe('This content could not be loaded'));
});
