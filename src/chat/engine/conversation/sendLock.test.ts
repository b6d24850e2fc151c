// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { A2AState } from '../store/A2AState';
import { createA2ASlice } from '../store/a2aSlice';
import type { QAItem } from './QAItem';
import { acquireSendLock } from './sendLock';

const initial = createA2ASlice()(undefined, { type: 'start' });

function storeWith(change: Partial<A2AState> = {}) {
  const store = { a2a: { ...initial, ...change }, getState: () => ({ a2a: store.a2a }) };
  return store;
}

const answered = { init: true, taskState: 'completed' } as QAItem;

it.each<[string, Partial<A2AState>, boolean]>([
  ['an idle conversation', { qaList: [answered] }, true],
  ['one that is answering', { chatLoading: true }, false],
  ['one whose question has not been written back', { qaList: [{ ...answered, init: false }] }, false],
  ['one with a running task', { qaList: [{ ...answered, taskState: 'working' }] }, false],
  [
    'one whose question may have arrived',
    { qaList: [{ ...answered, taskState: '', delivery: 'sent' }] },
    false,
  ],
  ['one with an unconfirmed stop', { qaList: [{ ...answered, cancelPending: true }] }, false],
  [
    'one beside another that runs',
    { qaList: [{ ...answered, taskState: 'working', itemContextId: 'other' }] },
    true,
  ],
])('locks %s: %s', (_name, change, isFree) => {
  expect(!!acquireSendLock(storeWith(change))).toBe(isFree);
});

it('lets one question at a time through to each partner', () => {
  const store = storeWith();
  const lock = acquireSendLock(store);
  expect(acquireSendLock(store)).toBeUndefined();
  store.a2a = { ...store.a2a, activeSubAgent: 'meeting' };
  expect(lock?.isCurrent()).toBe(false);
  const other = acquireSendLock(store);
  expect(other?.isCurrent()).toBe(true);
  store.a2a = { ...store.a2a, activeSubAgent: null };
  lock?.release();
  expect(acquireSendLock(store)?.isCurrent()).toBe(true);
  expect(lock?.isCurrent()).toBe(false);
});
