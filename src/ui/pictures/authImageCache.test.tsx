// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { AuthImage } from './AuthImage';
import { loadAuthImage } from './authImageCache';
import { AvatarImage } from './AvatarImage';
import { OutsidePicture } from './OutsidePicture';

const fetchMock = vi.fn<typeof fetch>();
const revoke = vi.fn();
const picture = () => Promise.resolve(new Response('picture', { headers: { 'content-type': 'image/png' } }));

let count = 0;
const box = document.body;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock.mockReset().mockImplementation(picture));
  URL.createObjectURL = () => `blob:${(count += 1)}`;
  URL.revokeObjectURL = revoke.mockReset();
});
afterEach(async () => {
  vi.useRealTimers();
});

const sources = () => [...box.querySelectorAll('img')].map((image) => image.getAttribute('src'));

it('loads a picture once for all who show it, from the own origin', async () => {
  const src = 'https://files.test/once.png?v=1';
  await drawn([<AuthImage key="a" src={src} />, <AuthImage key="b" src={src} />]);
  expect(sources()).toEqual(['blob:1', 'blob:1']);
  expect(fetchMock.mock.calls.map(([url]) => url)).toEqual(['/once.png?v=1']);
});

it('shows nobody the pictures of who was signed in before, at the same address', async () => {
  await drawn(<AuthImage src="/me.png" />);
  const [former] = sources();
  await act(async () => void invalidateAccountScope());
  expect(sources()).toHaveLength(1);
  expect(sources()).not.toContain(former);
  expect(fetchMock).toHaveBeenCalledTimes(2);
});

it.each([
  ['/trellin/a.png', 'blob:', 1],
  ['https://icons.test/a.png', 'https://icons.test/a.png', 0],
  ['//icons.test/a.png', '//icons.test/a.png', 0],
  ['blob:loaded', 'blob:loaded', 0],
])('asks for "%s" with the session only on our own hosts', async (src, shown, requests) => {
  await drawn([<AvatarImage key="a" src={src} isOutside />, <OutsidePicture key="b" src={src} alt="" />]);
  expect(sources()).toEqual([expect.stringContaining(shown), expect.stringContaining(shown)]);
  expect(fetchMock).toHaveBeenCalledTimes(requests);
  expect(box.querySelectorAll('[referrerpolicy=no-referrer]')).toHaveLength(2);
});

it.each([
  'https://files.test//thief.test/a.png',
  'https://files.test/\\thief.test/a.png',
  '/.//thief.test/a.png',
  ' https://thief.test/thief.test/a.png',
  'https:\\\\thief.test\\thief.test/a.png',
])('shows the session to no host that hides in "%s"', async (address) => {
  await loadAuthImage(address, 1);
  expect(fetchMock.mock.calls.map(([url]) => url)).toEqual(['/thief.test/a.png']);
});

it('tries six times, then shows the fallback picture', async () => {
  const refused = () => Promise.resolve(Response.json({ message: 'no' }));
  fetchMock.mockImplementation(refused);
  await drawn(<AuthImage src="/refused.png" className="mine" />);
  await act(() => vi.advanceTimersByTimeAsync(4999));
  expect(sources()).toEqual([]);
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(fetchMock).toHaveBeenCalledTimes(6);
  expect(box.querySelector('img')?.className).toBe('auth-img');
});

it('keeps twenty pictures, and those on the screen beyond that', async () => {
  await drawn(<AuthImage src="/shown.png" />);
  const shown = sources()[0];
  const first = await loadAuthImage('/0.png', 1);
  for (let index = 1; index <= 19; index += 1) await loadAuthImage(`/${index}.png`, 1);
  expect(revoke).toHaveBeenCalledWith(first);
  expect(revoke).not.toHaveBeenCalledWith(shown);
});
