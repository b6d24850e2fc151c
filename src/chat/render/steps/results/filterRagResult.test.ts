/*
 * Checks that hidden documents go, that searches left without documents go with them, and that
 * text stays text.
 */
import { expect, it } from 'vitest';
import { filterRagResult } from './filterRagResult';

/**
 * Type 1 is among the shown kinds and type 7 isn't.
 */
const news = { doc_type: 1, title: 'kept' };
const internal = { doc_type: 7, title: 'dropped' };

it('drops the documents that nobody can open, in the form in which they came', () => {
  const web = { type: 'web', result: 'as it is' };
  // Text within text, as a tool may write it; `q` proves that other fields survive the rewriting.
  const asText = (files: object[]) => JSON.stringify({ q: 1, files_content: JSON.stringify(files) });
  expect(
    filterRagResult([
      web,
      { type: 'rag', result: { files_content: [news, internal] } },
      { type: 'rag', result: asText([internal, news]) },
      { type: 'rag', result: { files_content: [internal] } },
      { type: 'rag', result: 'not JSON' },
      { type: 'rag', result: { files_content: 'no list' } },
    ]),
  ).toEqual([
    web,
    { type: 'rag', result: { files_content: [news] } },
    { type: 'rag', result: asText([news]) },
  ]);
});
