// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import {
  consumePendingAssistantNavigation,
  handOffToOpenAssistant,
  navigateOrReuseAssistant,
} from './assistantNavigation';

const KEY = 'orvex:pending-assistant-navigation';
const HANDOFF_KEY = 'orvex:tools-market-assistant-handoff';
const NOW = 1_800_000_000_000;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
});
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
  delete window.webkit;
});

it.each([
  ['/zoltGPT/true', 120_000, '/zoltGPT/true'],
  ['/zoltGPT?focus=1', 0, '/zoltGPT?focus=1'],
  ['/zoltGPTx', 0, ''],
  ['/zoltGPT', 121_000, ''],
  ['/zoltGPT', -1, ''],
])('takes %s after %d ms as "%s", once', (path, age, taken) => {
  localStorage.setItem(KEY, JSON.stringify({ path, createdAt: NOW - age }));
  expect(consumePendingAssistantNavigation()).toBe(taken);
  expect(localStorage.getItem(KEY)).toBeNull();
});

it('prefers the window’s target, drops both, and survives unreadable text', () => {
  window.__orvexAssistantNavigation = { path: '/zoltGPT/true', createdAt: NOW };
  localStorage.setItem(KEY, '{');
  expect(consumePendingAssistantNavigation()).toBe('/zoltGPT/true');
  expect(consumePendingAssistantNavigation()).toBe('');
  localStorage.setItem(KEY, '{');
  expect(consumePendingAssistantNavigation()).toBe('');
  expect(localStorage.getItem(KEY)).toBeNull();
});

describe('with an open assistant page', () => {
  const postMessage = vi.fn<(message: unknown) => unknown>();
  beforeEach(() => {
    postMessage.mockReset();
    window.webkit = { messageHandlers: { orvexOpenAssistantTab: { postMessage } } };
  });

  it('leaves the target where that page looks for it', () => {
    const navigate = vi.fn();
    expect(navigateOrReuseAssistant({ path: '/zoltGPT/true', navigate })).toBe(true);
    expect(navigate).not.toHaveBeenCalled();
    expect(postMessage).toHaveBeenCalledWith({
      url: 'http://localhost:3000/#/zoltGPT/true',
      path: '/zoltGPT/true',
    });
    expect(consumePendingAssistantNavigation()).toBe('/zoltGPT/true');
  });

  it('leaves one record only when a conversation goes along', () => {
    localStorage.setItem(KEY, '{}');
    const handoff = { path: '/zoltGPT', createdAt: NOW, state: { contextId: 'c' } };
    expect(handOffToOpenAssistant('http://localhost:3000/#/zoltGPT', handoff)).toBe(true);
    expect(JSON.parse(localStorage.getItem(HANDOFF_KEY) ?? '')).toEqual(handoff);
    expect(localStorage.getItem(KEY)).toBeNull();
  });

  it('navigates here when the host refuses, and takes the target back', () => {
    postMessage.mockImplementation(() => {
      throw new Error('gone');
    });
    const navigate = vi.fn();
    const navigateOptions = { replace: true };
    expect(navigateOrReuseAssistant({ path: '/zoltGPT', navigate, navigateOptions })).toBe(false);
    expect(navigate).toHaveBeenCalledWith('/zoltGPT', navigateOptions);
    expect(localStorage.getItem(KEY)).toBeNull();
  });
});
