// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { pickLocalized } from './pickLocalized';

it('falls back to the other language', () => {
  expect([pickLocalized('', 'Hello', false), pickLocalized('你好', ' ', true)]).toEqual(['Hello', '你好']);
});
