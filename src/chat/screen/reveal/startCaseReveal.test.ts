// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { revealState } from '~/chat/engine/item/revealState';
import { startCaseReveal } from './startCaseReveal';

const answer = (...names: string[]) => ({
  children: names.map((name) => ({ id: name, componentName: `A2A.${name}` })),
});
const item = (index: string) =>
  ({ index, uiState: answer('Markdown', 'Feedback', 'ToolCall', 'RecommendQuestions') }) as QAItem;
const items = [item('a'), item('b')];

/** How many parts of each answer can be seen. */
const shown = () =>
  appStore
    .getState()
    .a2a.qaList.map(({ uiState: { children = [] } }) =>
      children[0]?.componentName === 'A2A.TextLoading' ? 'thinking' : children.length,
    );

beforeEach(() => {
  vi.useFakeTimers();
  appStore.dispatch(a2aActions.setContextId('C'));
  startCaseReveal(items, 'C');
});
afterEach(() => {
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
});

it('shows question after question, part after part, the footer last and in one go', () => {
  const seen = [shown()];
  for (const delay of [650, 650, 650, 900, 650]) {
    vi.advanceTimersByTime(delay);
    seen.push(shown());
  }
  expect(seen).toEqual([['thinking'], [1], [2], [4], [4, 'thinking'], [4, 1]]);
  vi.advanceTimersByTime(1300);
  expect([appStore.getState().a2a.qaList, revealState.get().isActive]).toEqual([items, false]);
});

it('shows everything when the stop button is pressed', () => {
  window.orvexChatAbort?.onAbort();
  expect(shown()).toEqual([4, 4]);
  expect([revealState.get().isActive, window.orvexChatAbort]).toEqual([false, undefined]);
});

it('goes on when the reader opens what is below an answer', () => {
  vi.advanceTimersByTime(3000);
  appStore.dispatch(a2aActions.updateQAByIndex({ index: 'a', dev: { shareShowAnswerLinks: false } }));
  vi.advanceTimersByTime(5000);
  expect(shown()).toEqual([4, 4]);
});

it('leaves the list to whoever else changes it', () => {
  appStore.dispatch(a2aActions.updateStorage([]));
  vi.advanceTimersByTime(5000);
  expect([shown(), revealState.get().isActive]).toEqual([[], false]);
});
