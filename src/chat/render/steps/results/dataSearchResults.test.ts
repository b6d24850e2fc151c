/*
 * Checks that a data search is grouped alike whether it comes as a list, as JSON text or as JSON
 * text under `content`.
 */
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { dataSearchGroups } from './dataSearchResults';

it('groups the files of a search by its kinds, however deep they are wrapped', () => {
  initTranslations('en-US');
  // Only 'w.json' and 'd.csv' should survive: the others are empty or no text, have an unknown
  // type, or sit in broken JSON.
  const entries = [
    { question: 'a', type: 'web', result: { files: ['w.json', '', 5] } },
    { question: 'b', type: 'rag', result: { files: [] } },
    { type: 'dataquery', result: JSON.stringify({ files: ['d.csv'] }) },
    { question: 'c', type: 'other', result: { files: ['o.json'] } },
    { question: 'd', type: 'web', result: '{' },
  ];
  // The number in "Question 3" is the place among all entries, not within the group.
  const groups = [
    { type: 'dataquery', items: [{ question: 'Question 3', url: 'd.csv' }] },
    { type: 'web', items: [{ question: 'a', url: 'w.json' }] },
  ];
  for (const result of [entries, JSON.stringify(entries), { content: JSON.stringify(entries) }]) {
    expect(dataSearchGroups(result)).toEqual(groups);
  }
  expect(dataSearchGroups('not JSON')).toEqual([]);
});
