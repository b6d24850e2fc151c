// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { resolveAssistantSource } from './resolveAssistantSource';

beforeEach(() => {
  // Nothing is laid out here: tabs count as shown unless they carry "hidden".
  vi.spyOn(Element.prototype, 'getClientRects').mockImplementation(function (this: Element) {
    return (this.hasAttribute('hidden') ? [] : [{}]) as unknown as DOMRectList;
  });
});
afterEach(() => {
  document.body.innerHTML = '';
  sessionStorage.clear();
  delete window.__orvexFloatingStockContext;
});

const tabs = (className: string, active: number) => {
  document.body.innerHTML = [0, 1, 2, 3]
    .map((index) => `<i class="${className} ${index === active ? 'is-active' : ''}"></i>`)
    .join('');
};

it.each([
  ['/assets/hot-topic/7', { source: 'hot-topics' }],
  ['/assets/hot-topic/7/comment', {}],
  ['/meeting/ai/a%2Fb', { source: 'meeting', params: { meetingScope: 'mine', meetingKey: 'ai:a/b' } }],
  ['/meeting/9', { source: 'meeting', params: { meetingScope: 'mine', meetingKey: 'meeting:9' } }],
  ['/meetings', {}],
  ['/zoltGPT/true', {}],
])('%s', (path, expected) => {
  expect(resolveAssistantSource(path)).toEqual(expected);
});

it('hands the shown security over, and only the code of any other', () => {
  window.__orvexFloatingStockContext = { zoltCode: '600519.sh', name: '贵州茅台', contextBlock: 'x' };
  const context = (path: string) => JSON.parse(resolveAssistantSource(path).params?.stockContext ?? '');
  expect(context('/assets/stock/600519.SH').name).toBe('贵州茅台');
  expect(context('/assets/stock/000001.SZ')).toEqual({
    zoltCode: '000001.SZ',
    name: '000001.SZ',
    contextBlock: '',
  });
});

it.each([
  ['/assets', 'orvex-assets__main-tab', ['market', 'market', undefined, 'holdings']],
  ['/stockHome', 'stock-home-header-tab', [undefined, 'market', 'market', 'holdings']],
])('%s goes by its active tab', (path, className, sources) => {
  sources.forEach((source, index) => {
    tabs(className, index);
    expect(resolveAssistantSource(path).source).toBe(source);
  });
});

it('remembers the market home’s last tab only while none is shown', () => {
  sessionStorage.setItem('stockHome:activeTab', 'hot-topics');
  expect(resolveAssistantSource('/stockHome').source).toBe('market');
  tabs('stock-home-header-tab', 0);
  expect(resolveAssistantSource('/stockHome').source).toBeUndefined();
});
