// @vitest-environment jsdom
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AuthImage } from './AuthImage';
import { loadAuthImage } from './authImageCache';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

const fetchMock = vi.fn<typeof fetch>();
const revoke = vi.fn();
const picture = () => Promise.resolve(new Response('picture', { headers: { 'content-type': 'image/png' } }));

let count = 0;
let box: HTMLElement;
let root: Root;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock.mockReset().mockImplementation(picture));
  URL.createObjectURL = () => `blob:${(count += 1)}`;
  URL.revokeObjectURL = revoke.mockReset();
  box = document.createElement('div');
  root = createRoot(box);
});
afterEach(async () => {
  await act(() => root.unmount());
  vi.useRealTimers();
});

const sources = () => [...box.querySelectorAll('img')].map((image) => image.getAttribute('src'));

it('loads a picture once for all who show it, from the own origin', async () => {
  const src = 'https://files.test/once.png?v=1';
  await act(async () => root.render([<AuthImage key="a" src={src} />, <AuthImage key="b" src={src} />]));
  expect(sources()).toEqual(['blob:1', 'blob:1']);
  expect(fetchMock.mock.calls.map(([url]) => url)).toEqual(['/once.png?v=1']);
});

it.each([
  'https://files.test//thief.test/a.png',
  'https://files.test/\\thief.test/a.png',
  '/.//thief.test/a.png',
  ' https://thief.test/thief.test/a.png',
  'https:\\\\thief.test\\thief.test/a.png',
])('shows the session to no host that hides in "%s"', async (address) => {
  await loadAuthImage(address);
  expect(fetchMock.mock.calls.map(([url]) => url)).toEqual(['/thief.test/a.png']);
});

it('tries six times, then shows the fallback picture', async () => {
  const refused = () => Promise.resolve(Response.json({ message: 'no' }));
  fetchMock.mockImplementation(refused);
  await act(async () => root.render(<AuthImage src="/refused.png" className="mine" />));
  await act(() => vi.advanceTimersByTimeAsync(4999));
  expect(sources()).toEqual([]);
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(fetchMock).toHaveBeenCalledTimes(6);
  expect(box.querySelector('img')?.className).toBe('auth-img');
});

it('keeps twenty pictures, and those on the screen beyond that', async () => {
  await act(async () => root.render(<AuthImage src="/shown.png" />));
  const shown = sources()[0];
  const first = await loadAuthImage('/0.png');
  for (let index = 1; index <= 19; index += 1) await loadAuthImage(`/${index}.png`);
  expect(revoke).toHaveBeenCalledWith(first);
  expect(revoke).not.toHaveBeenCalledWith(shown);
});
