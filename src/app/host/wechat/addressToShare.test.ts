// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { addressToShare } from './addressToShare';

// Deleting a parameter makes the URL write its query anew, turning a%20b into a+b. Without a
// session the address stays as it was.
it.each([
  ['/?zolt.sessionid=s1&from=a%20b#/linkShare?shareToken=t', '/?from=a+b#/linkShare?shareToken=t'],
  ['/?from=a%20b#/linkShare?shareToken=t', '/?from=a%20b#/linkShare?shareToken=t'],
])('keeps the session out of a card for %s', (path, expected) => {
  window.history.replaceState(null, '', path);
  expect(addressToShare()).toBe(window.location.origin + expected);
});
