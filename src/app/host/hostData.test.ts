// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { deleteHisData, getHisData, saveHisData } from './hostData';

it('keeps the latest of what a user looked for, each once', () => {
  // A lone brace is no valid JSON, so the first save has to start from an empty list. The 7 is the
  // user's id, which serves as the storage space.
  const kept: Record<string, string> = { '7 words': '{' };
  window.zlobject = {
    shellreq: () => JSON.stringify({ userid: 7 }),
    getData: (space, key) => kept[`${space} ${key}`],
    saveData: (space, key, value) => void (kept[`${space} ${key}`] = value),
  };
  // The list grows as 1, then 2 1, then 1 2, then 3 1: a repeated entry moves to the front, and
  // the limit of 2 drops the oldest.
  for (const id of [1, 2, 1, 3]) saveHisData('words', { id }, 2);
  expect(JSON.parse(getHisData('words'))).toEqual([{ id: 3 }, { id: 1 }]);
  deleteHisData('words');
  expect(kept['7 words']).toBe('[]');
});
