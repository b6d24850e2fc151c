// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { createOnce } from './createOnce';

const host = { user: 'ann' };
/** What the service has for each user. */
let made: Record<string, string[]>;
let losesAnswer = true;

beforeEach(() => {
  host.user = 'ann';
  made = { ann: [], ben: [] };
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: host.user }) };
});

const make = (name: string, find = async () => made[host.user].find((one) => one === name)) =>
  createOnce([name], find, async () => {
    made[host.user].push(name);
    if (losesAnswer) throw new TypeError('Failed to fetch');
    return name;
  });

it('looks for what a lost answer has made, and makes a second one that is wanted', async () => {
  losesAnswer = true;
  await expect(make('a')).rejects.toThrow();
  losesAnswer = false;
  expect([await make('a'), made.ann]).toEqual(['a', ['a']]);
  await make('a');
  expect(made.ann).toEqual(['a', 'a']);
});

it('makes one for whoever asks again before the answer has come', async () => {
  losesAnswer = false;
  await Promise.all([make('c'), make('c')]);
  expect(made.ann).toEqual(['c']);
});

it('looks for it also when the phone has closed the page on its way', async () => {
  void createOnce(
    ['d'],
    async () => undefined,
    () => new Promise(() => undefined),
  );
  vi.resetModules();
  const later = await import('./createOnce');
  const fail = () => Promise.reject(new Error('Made twice'));
  expect(await later.createOnce(['d'], async () => 'found', fail)).toBe('found');
});

it('makes nothing for a user who has signed in since', async () => {
  losesAnswer = true;
  await expect(make('b')).rejects.toThrow();
  losesAnswer = false;
  const findLate = async () => {
    host.user = 'ben';
    return undefined;
  };
  await expect(make('b', findLate)).rejects.toThrow('Account scope changed');
  expect(made.ben).toEqual([]);
  // His own wish is none that has failed.
  made.ben.push('b');
  await make('b');
  expect(made.ben).toEqual(['b', 'b']);
});
