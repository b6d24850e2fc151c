// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { copyText } from './copyText';

/**
 * The text in the page's helper field, which exists only while `copyThroughPage` runs; undefined
 * at other times.
 */
const copied = () => document.querySelector('textarea')?.value;

afterEach(() => {
  delete window.zlobject;
  delete window.dsBridge;
});

// Only an answer of exactly false counts as a refusal: `undefined` from `pasteboard` passes for
// success, and the page isn't tried.
it.each([
  ['no host', {}, {}, 'page'],
  ['a host', { pasteboard: () => undefined }, {}, 'host'],
  ['a host that refuses', { pasteboard: () => false }, {}, 'page'],
  [
    'a host that fails',
    {
      pasteboard: () => {
        throw new Error();
      },
    },
    {},
    'page',
  ],
  ['a host whose bridge lacks it', { pasteboard: () => true }, { hasNativeMethod: () => false }, 'page'],
])('copies with %s', (_name, zlobject, dsBridge, road) => {
  Object.assign(window, { zlobject, dsBridge });
  const texts: unknown[] = [];
  // Reads the field during the copy, since it is removed right after. `push` gives the new length,
  // so the answer is true.
  document.execCommand = vi.fn(() => !!texts.push(copied()));
  const button = document.body.appendChild(document.createElement('button'));
  button.focus();

  expect(copyText('a\nb')).toBe(true);
  expect(texts).toEqual(road === 'page' ? ['a\nb'] : []);
  expect([document.activeElement, copied()]).toEqual([button, undefined]);
});

it('copies nothing but texts', () => {
  document.execCommand = vi.fn(() => true);
  expect([copyText(''), copyText(7)]).toEqual([false, false]);
});
