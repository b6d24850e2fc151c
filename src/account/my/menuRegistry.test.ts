// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest';
import { DEFAULT_MENU_ORDER, readMenuOrder, writeMenuOrder } from './menuRegistry';

afterEach(() => {
  delete window.zlobject;
  delete window.__orvexManagedDocument;
});

const SHIFTED = ['202', '210', '230', '221', '220', '231', '232', '233'];

it.each([
  [
    'the assistant first, wherever the phone has it',
    JSON.stringify(SHIFTED),
    '210,202,230,221,220,231,232,233',
  ],
  ['a list as it is', ['210', '233', ...SHIFTED.slice(2, 7), '202'], '210,233,230,221,220,231,232,202'],
  ['the usual order for a list with something twice', [...SHIFTED.slice(1), '233'], undefined],
  ['the usual order for an unknown entry', [...SHIFTED.slice(1), '999'], undefined],
  ['the usual order for what is no list', 'soon', undefined],
])('reads %s', (_name, answer, order = DEFAULT_MENU_ORDER.join()) => {
  window.zlobject = { getOrvexMenuOrder: () => answer };
  expect(readMenuOrder().join()).toBe(order);
});

it('counts an order as kept only when the phone says "ok"', () => {
  expect(writeMenuOrder(DEFAULT_MENU_ORDER)).toBe(false);
  for (const [answer, isKept] of [
    ['ok', true],
    ['OK', false],
    [true, false],
  ]) {
    window.zlobject = { setOrvexMenuOrder: () => answer };
    expect(writeMenuOrder(SHIFTED)).toBe(isKept);
  }
  window.__orvexManagedDocument = { hasMenuBridge: () => true, setOrvexMenuOrder: (order) => order && 'ok' };
  expect(writeMenuOrder(SHIFTED)).toBe(true);
});
