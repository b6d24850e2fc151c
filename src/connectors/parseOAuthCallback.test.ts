import { expect, it } from 'vitest';
import { parseOAuthCallback } from './parseOAuthCallback';

it.each([
  ['before the "#"', '?host=none&code=a%2Bb&state=s', '#/back', '?code=a%2Bb&state=s'],
  ['behind it', '?lang=en', '#/back?state=s&code=c&other=1?again', '?code=c&state=s'],
  ['a token alone', '?token=t&scope=', '', '?token=t&scope='],
])('reads what the user came back with: %s', (_name, search, hash, query) => {
  expect(parseOAuthCallback({ search, hash })).toBe(query);
});

it.each([
  ['?error=access_denied&code=c&state=s', 'Authorization declined'],
  ['?code=c', 'Invalid authorization callback'],
  ['?code=&state=s', 'Invalid authorization callback'],
])('refuses %s', (search, message) => {
  expect(() => parseOAuthCallback({ search, hash: '' })).toThrow(message);
});
