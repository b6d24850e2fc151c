// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '../store/a2aSlice';
import { openChatWithHandoff, readAssistantHandoffPath, restoreAssistantHandoff } from './assistantHandoff';
import { createComposerModeLock } from './composerModeLock';
import { appStore } from '../store/store';

const KEY = 'orvex:tools-market-assistant-handoff';
const picture = { previewUrl: 'https://orvex.example/p.png', name: 'p' };

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
  delete window.webkit;
});

function handOver() {
  const navigate = vi.fn();
  const taken = openChatWithHandoff({
    path: '/zoltGPT/true?focus=1',
    navigate,
    remakeBoardAttachment: picture,
  });
  return { taken, navigate };
}

it('navigates in the page when the host has no assistant tab', () => {
  const { taken, navigate } = handOver();
  expect(taken).toBe(false);
  expect(navigate).toHaveBeenCalledWith('/zoltGPT/true?focus=1');
  expect(localStorage.getItem(KEY)).toBeNull();
});

it.each([
  ['at its last moment', 120_000, true],
  ['too late', 120_001, false],
  ['from the future', -1, false],
])('goes on with a conversation in the assistant tab: %s', async (_name, age, isRestored) => {
  window.webkit = { messageHandlers: { orvexOpenAssistantTab: { postMessage: () => true } } };
  appStore.dispatch(a2aActions.setContextId('c'));
  const composerModeLock = createComposerModeLock('link-remake', 'c');
  appStore.dispatch(a2aActions.setOrvexConfigs({ composerModeLock }));
  appStore.dispatch(a2aActions.setPendingPrompt('Remake it'));
  expect(handOver().taken).toBe(true);

  appStore.dispatch(a2aActions.setContextId('another'));
  appStore.dispatch(a2aActions.setPendingPrompt(''));
  vi.setSystemTime(Date.now() + age);
  expect(readAssistantHandoffPath()).toBe(isRestored ? '/zoltGPT/true?focus=1' : '');
  const onRemake = vi.fn();
  const path = await restoreAssistantHandoff(appStore.dispatch, onRemake);
  const { contextId, pendingPrompt, sessionMode } = appStore.getState().a2a;
  expect(localStorage.getItem(KEY)).toBeNull();
  if (!isRestored) {
    expect({ path, contextId }).toEqual({ path: null, contextId: 'another' });
    return;
  }
  expect({ path, contextId, pendingPrompt, sessionMode }).toEqual({
    path: '/zoltGPT/true?focus=1',
    contextId: 'c',
    pendingPrompt: 'Remake it',
    sessionMode: 'AGENT',
  });
  expect(onRemake).toHaveBeenCalledWith(picture);
});

it.each([
  ['/zoltGPT', '/zoltGPT'],
  ['/zoltGPT?focus=1', '/zoltGPT?focus=1'],
  ['/zoltGPTs', null],
])('goes on at %s only when that is the chat', async (path, opened) => {
  window.__orvexAssistantHandoff = { path, createdAt: Date.now(), state: {} };
  expect(await restoreAssistantHandoff(appStore.dispatch)).toBe(opened);
});
