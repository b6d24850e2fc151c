// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { ServiceError } from './callService';
import { refusalWords } from './refusalWords';

const reply = { code: 1002, message: '验证码错误' };

it.each([
  ['a refusal', new ServiceError(1002, { reply }), '验证码错误'],
  ['one with a status', new ServiceError(1002, { status: 400, reply }), '验证码错误'],
  ['a refusal without words', new ServiceError(1002, { reply: { code: 1002 } }), ''],
  ['a service that is down', new ServiceError(500, { status: 500, reply }), ''],
  ['an expired session', new ServiceError(10010, { reply: { code: 10010, message: 'expired' } }), ''],
  ['an answer that makes no sense', new ServiceError('unreadable', { reply: { message: 'success' } }), ''],
  ['anything else', new Error('Failed to fetch'), ''],
])('has the service’s own words for %s', (_name, error, words) => {
  expect(refusalWords(error)).toBe(words);
});
