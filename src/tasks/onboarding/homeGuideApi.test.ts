// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { hotWordQuestion } from './homeGuideApi';

it.each([
  [
    'the first question that there is',
    { basic: null, cause: { cnQuestion: '为什么？' }, subject: null },
    '为什么？',
  ],
  ['the title without any', null, '白酒'],
])('asks %s', (_name, questions, question) => {
  expect(hotWordQuestion({ title: '白酒', questions }, false)).toBe(question);
});
