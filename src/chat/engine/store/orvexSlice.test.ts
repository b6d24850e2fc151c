// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest';
import { createOrvexSlice, orvexActions, type OrvexQAItem } from './orvexSlice';

// The tests share one storage, so entries left behind would be restored by the next case.
afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

/**
 * The list is encoded twice, because restoredQAList parses the record first and then the string
 * inside it.
 */
const stored = (expires: number) =>
  JSON.stringify({ expires, historyQAList: JSON.stringify([{ index: 'local' }]) });
const later = Date.now() + 60_000;

it.each([
  ['the session', '[{"index":"session"}]', stored(later), ['session']],
  ['earlier visits when the session has none', '[]', stored(later), ['local']],
  ['nothing once it has expired', null, stored(1), []],
  ['nothing from an unreadable session', '{', stored(later), []],
])('takes up the questions of %s', (_name, session, local, indexes) => {
  // A null session leaves the key unset, which covers the missing entry beside the empty list
  // '[]'.
  if (session) sessionStorage.setItem('CACHE_QALIST', session);
  localStorage.setItem('QAList', local);
  // The storage must be filled before createOrvexSlice runs, since it reads it at that call.
  // Undefined state with an unknown type returns the start state.
  const { qaList } = createOrvexSlice()(undefined, { type: 'start' });
  expect(qaList.map(({ index }) => index)).toEqual(indexes);
});

it.each([
  ['answer', ['answer', 'reason']],
  ['reason', ['reason', 'answer']],
  ['plain', ['plain']],
])('shares the halves of a deep-research question together: %s', (index, shared) => {
  const reduce = createOrvexSlice();
  const qaList: OrvexQAItem[] = [
    { index: 'plain' },
    { index: 'reason', isDeepResearchFlag: true, reason: true },
    { index: 'answer', isDeepResearchFlag: true, reason: false },
  ];
  const listed = reduce(undefined, orvexActions.updateStorage(qaList));
  // The toggled id comes first and its partner after it, whatever their order in qaList.
  const once = reduce(listed, orvexActions.upDataShareIdList(index));
  expect(once.shareQAIdList).toEqual(shared);
  expect(reduce(once, orvexActions.upDataShareIdList(index)).shareQAIdList).toEqual([]);
});
