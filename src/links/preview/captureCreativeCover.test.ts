// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { captureCreativeCover } from './captureCreativeCover';

const ADDRESS = '/trellin/files/f1/page.html';
const jpeg = (bytes: string) => `data:image/jpeg;base64,${btoa(bytes)}`;
const COVER = jpeg('\xff\xd8 cover\xff\xd9');
let naturalHeight: number;

vi.stubGlobal(
  'Image',
  class {
    naturalWidth = 1000;
    naturalHeight = naturalHeight;
    decode = async () => undefined;
  },
);

beforeEach(() => {
  naturalHeight = 800;
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response('<p>A')),
  );
});

/** Has the frame answer as soon as it stands on the page, after somebody else has claimed that it failed. */
async function capture(answer: object, claim?: object) {
  const cover = captureCreativeCover({ url: ADDRESS, format: 'html' });
  const { contentWindow: source, srcdoc } = await vi.waitUntil(() => document.querySelector('iframe'));
  const requestId = /[\da-f]{8}-[-\da-f]{27}/.exec(srcdoc)?.[0];
  const type = 'orvex-creative-cover';
  const from = { source, origin: 'null' };
  const say = (init: object) => window.dispatchEvent(new MessageEvent('message', init));
  if (claim) say({ data: { type, requestId, ok: false }, ...from, ...claim });
  say({ data: { type, requestId, ok: true, width: 1000, height: 800, data: COVER, ...answer }, ...from });
  return cover;
}

it('takes the cover that the frame sends, and leaves nothing on the page', async () => {
  expect(await capture({})).toBe(COVER);
  expect(document.querySelector('iframe')).toBeNull();
});

it.each([
  ['says that it failed', { ok: false }],
  ['says another size', { height: 801 }],
  ['sends another kind of picture', { data: COVER.replace('jpeg', 'png') }],
  ['sends half a picture', { data: jpeg('\xff\xd8 cover') }],
  ['sends too large a picture', { data: jpeg(`\xff\xd8${' '.repeat(102_400)}\xff\xd9`) }],
])('takes none when the frame %s', async (_name, answer) => {
  expect(await capture(answer)).toBeNull();
});

it('takes none whose picture has another size', async () => {
  naturalHeight = 801;
  expect(await capture({})).toBeNull();
});

it.each([
  ['another window', { source: window }],
  ['another origin', { origin: window.location.origin }],
  ['another request', { data: { type: 'orvex-creative-cover', requestId: 'x', ok: false } }],
])('hears no answer from %s', async (_name, claim) => {
  expect(await capture({}, claim)).toBe(COVER);
});

it.each([
  [ADDRESS, 'PDF'],
  ['https://elsewhere.example/page.html', 'HTML'],
])('fetches nothing of %s as %s', async (url, format) => {
  expect(await captureCreativeCover({ url, format })).toBeNull();
  expect(fetch).not.toHaveBeenCalled();
});
