/*
 * Tries the answer patterns on sample texts: runs of citations, the numbers within them and chart
 * blocks. As in the test, numbers must be sought inside a found run, since their pattern alone
 * matches digits anywhere.
 */
import { expect, it } from 'vitest';
import { CITATION_PATTERN, CITED_NUMBER_PATTERN, ECHARTS_BLOCK_PATTERN } from './answerPatterns';

it.each([
  ['up【1】【2(table (a))】 and down【3】', ['【1】【2(table (a))】', '【3】'], ['1', '2(table (a))', '3']],
  ['a【1(x)】 text between 【2(y)】 stays', ['【1(x)】', '【2(y)】'], ['1(x)', '2(y)']],
  ['【注】 and 【a1】 are no citations', [], []],
])('finds the citations of "%s"', (text, runs, numbers) => {
  // A global match gives null when nothing is found; the empty list lets the row without citations
  // be compared like the others.
  const found = text.match(CITATION_PATTERN) ?? [];
  expect([...found]).toEqual(runs);
  expect(found.flatMap((run) => run.match(CITED_NUMBER_PATTERN))).toEqual(numbers);
});

it('cuts out each chart at its own end', () => {
  // Two charts in one text show that a body ends at the nearest closing line; a greedy pattern
  // would join both into one match.
  const text = 'a\n>>>echarts v2\n{"a":\n1}\n<<<\nb\n>>>echarts\n{}\n<<<';
  expect([...text.matchAll(ECHARTS_BLOCK_PATTERN)].map(([, body]) => body)).toEqual(['{"a":\n1}', '{}']);
});
