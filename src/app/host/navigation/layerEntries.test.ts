// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { leavePastLayers, openLayer, startLayerEntries, stepPastLayers } from './layerEntries';

const entry = () => {
  const { page, layerHeight = 0 }: { page: string; layerHeight?: number } = window.history.state;
  return `${page}+${layerHeight}`;
};
const standsOn = (expected: string) => vi.waitFor(() => expect(entry()).toBe(expected));
let visits = 0;
const show = (page: string) => {
  visits += 1;
  window.history.pushState({ page, key: `visit ${visits}`, idx: visits }, '');
};

beforeEach(() => {
  startLayerEntries();
  show('first');
  show('second');
});

it('closes one layer a step, the uppermost first, and none that refuses', async () => {
  const asked: string[] = [];
  const open = (name: string, refusals = 0) => {
    const closed = openLayer(() => {
      asked.push(name);
      if (asked.filter((one) => one === name).length > refusals) closed();
    });
  };
  open('drawer');
  open('sheet', 1);
  expect(entry()).toBe('second+2');
  const goBack = async (expected: string) => {
    const steps = asked.length;
    window.history.back();
    await vi.waitFor(() => expect(asked.length).toBe(steps + 1));
    await standsOn(expected);
  };
  await goBack('second+2');
  await goBack('second+1');
  await goBack('second+0');
  expect(asked).toEqual(['sheet', 'sheet', 'drawer']);
});

it.each([
  ['at once', () => undefined],
  [
    'while the entry of the layer is being taken away',
    () => new Promise((resolve) => setTimeout(resolve, 1)),
  ],
])('stays on a page that opens after a layer has closed, %s', async (_name, pause) => {
  const closed = openLayer(() => undefined);
  closed();
  await pause();
  leavePastLayers(() => show('third'));
  await standsOn('third+0');
  window.history.back();
  await standsOn('second+0');
});

it('leaves the page by a step that the page itself takes, also under an open layer', async () => {
  const closed = openLayer(() => undefined);
  stepPastLayers(() => window.history.back());
  await vi.waitFor(() => expect(entry()).toMatch(/^first/));
  closed();
  await standsOn('first+0');
});

it('stays where the host leads the page while the entry of a layer is being taken away', async () => {
  const heard: string[] = [];
  window.addEventListener('popstate', () => heard.push(window.location.hash));
  const { history } = window;
  const go = history.go.bind(history);
  // As in a browser: steps under way end where they were to lead, also from a later entry.
  vi.spyOn(history, 'go').mockImplementationOnce((steps = 0) => {
    window.location.hash = '#/chat';
    go(steps - 1);
  });
  openLayer(() => undefined)();
  await vi.waitFor(() => expect(heard).toEqual(['#/chat', '#/chat']));
  expect(window.location.hash).toBe('#/chat');
});
