// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { PagesEnd } from './PagesEnd';
import { usePages } from './usePages';

interface Call {
  next?: number;
  signal: AbortSignal;
  answer: (items: string, next?: number) => Promise<void>;
  fail: () => Promise<void>;
}

const place = document.body;
let calls: Call[];
let user: string;

const watched = new Map<Element, () => void>();
vi.stubGlobal(
  'IntersectionObserver',
  class {
    constructor(private readonly notify: (entries: object[]) => void) {}
    observe = (target: Element) => watched.set(target, () => this.notify([{ target, isIntersecting: true }]));
    unobserve = (target: Element) => watched.delete(target);
  },
);
/** The end of the list does so when one scrolls. */
const comeNear = () => act(async () => watched.forEach((tell) => tell()));

function List() {
  const letters = usePages<string, number>({
    key: 'letters',
    idOf: (letter) => letter.toLowerCase(),
    load: (next, signal) =>
      new Promise((resolve, reject) =>
        calls.push({
          next,
          signal,
          answer: (items, following) => act(async () => resolve({ items: [...items], next: following })),
          fail: () => act(async () => reject(new Error('offline'))),
        }),
      ),
  });
  return (
    <>
      {letters.data}
      <button id="refresh" onClick={letters.refresh} />
      <PagesEnd of={letters} empty="nothing" noMore="." />
    </>
  );
}

const click = (selector: string) => act(async () => place.querySelector<HTMLElement>(selector)?.click());
const last = () => calls[calls.length - 1];

beforeEach(async () => {
  calls = [];
  user = 'ann';
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: user }) };
  await drawn(<List />);
});

it('loads on as one comes near the end, tries a failed page again, and shows no entry twice', async () => {
  await last().answer('abcdef', 2);
  expect(calls).toHaveLength(1);
  await comeNear();
  await last().fail();
  expect(place.textContent).toMatch(/^abcdef.+/);
  await comeNear();
  expect(calls).toHaveLength(2);
  await click('.load-state button');
  // One entry came in front meanwhile and pushed another, which has changed, onto this page.
  await last().answer('Fghijk', 3);
  await comeNear();
  await last().answer('l');
  expect(calls.map(({ next }) => next)).toEqual([undefined, 2, 2, 3]);
  expect(place.textContent).toBe('abcdeFghijkl.');
  await comeNear();
  expect(calls).toHaveLength(4);
});

it('goes on behind rows that new ones have pushed on, but not when the service repeats itself', async () => {
  await last().answer('abcdefgh', 2);
  await comeNear();
  await last().answer('gh', 3);
  await last().answer('ijkl', 4);
  expect(place.textContent).toBe('abcdefghijkl');
  await comeNear();
  for (const next of [5, 6, 7]) await last().answer('ghijkl', next);
  expect(calls.map(({ next }) => next)).toEqual([undefined, 2, 3, 4, 5, 6]);
  expect(place.textContent).toBe('abcdefghijkl.');
});

it('loads again as many pages as there are, and swaps them at once', async () => {
  await last().answer('ab', 2);
  await comeNear();
  await last().answer('cd', 3);
  await click('#refresh');
  await last().answer('xa', 2);
  expect(place.textContent).toMatch(/^abcd/);
  await last().answer('bc', 3);
  expect(place.textContent).toBe('xabc');
  expect(calls.map(({ next }) => next)).toEqual([undefined, 2, undefined, 2]);
});

it('begins at the first page for another account, and drops what the former one still gets', async () => {
  await last().answer('ab', 2);
  await comeNear();
  const late = last();
  user = 'ben';
  await act(async () => invalidateAccountScope());
  expect(place.textContent).not.toContain('ab');
  expect(last().next).toBeUndefined();
  await last().answer('');
  await late.answer('cd');
  expect(late.signal.aborted).toBe(true);
  expect(place.textContent).toBe('nothing');
});
