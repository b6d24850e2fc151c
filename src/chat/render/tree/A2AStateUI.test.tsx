// @vitest-environment jsdom
import { act, type ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { initTranslations } from '~/i18n/translate';
import { A2AStateUI } from './A2AStateUI';

let page: HTMLElement;

beforeAll(() => {
  initTranslations('en-US');
});
afterEach(async () => {
  appStore.dispatch(a2aActions.setShowShareFlag(false));
});

/** Answers that are only read suggest no questions. */
const asking = { 'A2A.RecommendQuestions': { onQuestion: () => undefined } };

async function draw(props: ComponentProps<typeof A2AStateUI>) {
  page = await drawn(
    <Provider store={appStore}>
      <MemoryRouter>
        <A2AStateUI events={asking} {...props} />
      </MemoryRouter>
    </Provider>,
  );
  // Components load on their first use.
  while (page.querySelector('div:empty:not([class])'))
    await act(() => new Promise((resolve) => setTimeout(resolve)));
}

const node = (name: string, properties: UINode['properties'] = {}, id = name): UINode => ({
  id,
  componentName: `A2A.${name}`,
  properties,
});

it.each([
  ['nothing for a tree without nodes', { state: { children: [] } }, ''],
  ['that the agent thinks', { state: {} }, 'Thinking....'],
  ['nothing more once it has ended', { state: {}, taskState: 'canceled' }, ''],
  ['nothing more once the line was cut', { state: {}, connectionState: 'interrupted' }, ''],
  [
    'one line for an unreadable answer',
    { state: { children: [node('AgentUITreeState', { state: { children: {} } })] } },
    'This content could not be loaded',
  ],
  ['nothing for a component that it does not know', { state: { children: [node('constructor')] } }, ''],
])('shows %s', async (_name, props, text) => {
  await draw(props);
  expect(page.textContent).toBe(text);
});

/** Tells how often a component was drawn: each time its properties are read. */
function watched(questions: string[]) {
  const read = vi.fn(() => questions);
  return {
    read,
    node: node('RecommendQuestions', Object.defineProperty({}, 'questions', { get: read, enumerable: true })),
  };
}

it('draws only what a flush has changed', async () => {
  const { read, node: settled } = watched(['Why?']);
  const question = { question: 'How?', isLastQuestion: true };
  for (const text of ['a', 'ab', 'abc']) {
    const children = [settled, node('ThinkingText', { text })];
    await draw({ state: { children }, _questionInfo: { ...question } });
  }
  expect(page.textContent).toBe('Why?abc');
  const draws = read.mock.calls.length;
  await draw({
    state: { children: [settled, node('ThinkingText', { text: 'abcd' })] },
    _questionInfo: question,
  });
  expect(read).toHaveBeenCalledTimes(draws);
});

it('folds the process away once there is a final text, and opens it for sharing', async () => {
  const children = [node('ThinkingText', { text: 'Hm.' }), node('Markdown', { text: 'So.', type: 'final' })];
  await draw({ state: { children } });
  const header = page.querySelector('[aria-expanded]')!;
  expect(header.textContent).toBe('Thinking And Execution Process');
  const isOpen = () => header.getAttribute('aria-expanded');
  expect(isOpen()).toBe('false');
  await act(async () => appStore.dispatch(a2aActions.setShowShareFlag(true)));
  expect(isOpen()).toBe('true');
});

it('gives the handlers of a component to it', async () => {
  const onQuestion = vi.fn();
  const children = [node('RecommendQuestions', { questions: ['Why?'] })];
  await draw({ state: { children }, events: { 'A2A.RecommendQuestions': { onQuestion } } });
  await act(async () => page.querySelector('button')!.click());
  expect(onQuestion).toHaveBeenCalledWith('Why?');
});

it('keeps a failure to its place until the node is whole', async () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  const broken = (questions: unknown) => ({
    state: { children: [node('RecommendQuestions', { questions }), node('FromAi')] },
  });
  await draw(broken('no'));
  await draw(broken('list'));
  expect(page.textContent).toMatch(/^This content could not be loadedAI/);
  const reports = log.mock.calls.filter(([record]) => /error: /.test(record?.content));
  expect(reports).toHaveLength(1);
  await draw(broken(['Why?']));
  expect(page.textContent).toMatch(/^Why\?/);

  // As a part whose code didn't come through.
  const questions: unknown[] = [null];
  questions.map = () => {
    throw new Error('offline');
  };
  await draw(broken(questions));
  expect(page.textContent).toMatch(/^This content could not be loaded/);
  questions.splice(0, 1, 'How?');
  questions.map = Array.prototype.map;
  await act(async () => window.dispatchEvent(new Event('online')));
  expect(page.textContent).toMatch(/^How\?/);
  log.mockRestore();
  errors.mockRestore();
});

it.each([
  ['canceled', 'The answer was stopped'],
  ['failed', 'Sorry'],
])('says that an answer was broken off, and offers once to ask again: %s', async (taskState, words) => {
  const onReset = vi.fn();
  const children = [
    node('ResetQuestion', {}, 'a'),
    node('ResetQuestion', {}, 'b'),
    null as unknown as UINode,
  ];
  await draw({
    state: { children },
    taskState,
    events: { 'A2A.ResetQuestion': { isLoading: false, onReset } },
  });
  expect(page.textContent).toContain(words);
  const buttons = page.querySelectorAll('button');
  expect(buttons).toHaveLength(1);
  buttons[0].click();
  expect(onReset).toHaveBeenCalledOnce();
});
