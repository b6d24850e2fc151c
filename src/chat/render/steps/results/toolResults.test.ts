/*
 * Checks which viewer a result gets from its first file and its tool, and which results count as
 * worth opening.
 */
import { expect, it } from 'vitest';
import { getResultComponentName, hasResultToShow } from './toolResults';

/**
 * Builds a result of type `file`, whose contents may also be something other than addresses.
 */
const file = (...content: unknown[]) => ({ type: 'file', content });

// Covers endings in capitals, queries and fragments after the name, and JSON or images that turn
// into charts because of the tool or the file name. The last rows have no known ending, no text as
// first entry, or no record at all.
it.each([
  ['internet_search', file('https://a.example/x/chart_1.json?v=2'), 'A2A.Plotly'],
  ['internet_search', file('project/report.JSON#top'), 'A2A.InformationSearch'],
  ['chart_plot', file('project/one.PNG'), 'A2A.Plotly'],
  ['read_image', file('project/one.PNG'), 'A2A.Image'],
  ['data_wrangle', file('a.xlsm', 'b.txt'), 'A2A.Excel'],
  ['read_file', file('notes.txt'), null],
  ['read_file', file({ url: 'a.csv' }), null],
  ['read_file', 'a.csv', null],
])('finds the viewer for a result of %s: %j', (tool, result, kind) => {
  expect(getResultComponentName(result, tool)).toBe(kind);
});

/**
 * A search with a single document; type 12 can be opened and type 7 can't.
 */
const found = (docType: number) => ({ type: 'rag', result: { files_content: [{ doc_type: docType }] } });

it.each([
  ['a plain result', 'fin_ner', 'text', true],
  ['no result', 'fin_ner', null, false],
  ['an empty search with tabs of its own', 'data_search_tool', [], true],
  ['a written file', 'write_file', { url: 'a.md' }, false],
  ['documents that nobody can open', 'internet_search', [found(7)], false],
  ['one that can be opened', 'internet_search', [found(7), found(12)], true],
])('knows whether there is something to see: %s', (_name, tool, result, isThere) => {
  expect(hasResultToShow(result, tool)).toBe(isThere);
});
