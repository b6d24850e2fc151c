// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sharePreparedCustomerContent } from './preparedCustomerContent';
import { shareContent, shareImage } from './sharing';

const log = vi.spyOn(console, 'log').mockImplementation(() => undefined);
const host = {
  shareImage: vi.fn(),
  shareContent: vi.fn(),
  sharePreparedCustomerContent: vi.fn<(content: string) => unknown>(() => true),
};

beforeEach(() => {
  window.zlobject = host;
});
afterEach(() => {
  delete window.zlobject;
  vi.clearAllMocks();
});

it.each([
  ['an address', '{"url":"u","type":3}', '{"url":"u","type":3}'],
  ['a bare picture', 'iVBORw0', 'iVBORw0'],
  ['a record', { url: 'u' }, '{"url":"u"}'],
])('shares %s at once', async (_name, imageData, payload) => {
  expect(await shareImage({ imageData })).toBe(true);
  expect(host.shareImage).toHaveBeenCalledExactlyOnceWith(payload);
});

it('waits for the picture when only a share kind is named', async () => {
  const onComplete = vi.fn();
  const shared = shareImage({ imageData: '{"type":3}', onComplete });
  expect(host.shareImage).not.toHaveBeenCalled();
  window.orvexsharePicture?.('ready');
  expect(await shared).toBe('ready');
  expect(host.shareImage).toHaveBeenCalledExactlyOnceWith('3');
  expect(onComplete).toHaveBeenCalledWith('ready');
  expect(window.orvexsharePicture).toBeUndefined();
});

it('keeps the queries of shared links out of the console', () => {
  const link = 'https://orvex.example/app#/ShareFile?shareId=secret';
  expect(shareContent('Title', link, 1, JSON.stringify({ link }))).toBe(true);
  expect(host.shareContent).toHaveBeenCalledWith('Title', link, 1, JSON.stringify({ link }));
  expect(JSON.stringify(log.mock.calls)).not.toContain('secret');
});

const jpeg = (characters: number, tail = '') =>
  `data:image/jpeg;base64,${'A'.repeat(characters - tail.length)}${tail}`;

it.each([
  ['a picture of 102,400 bytes', { coverImageData: jpeg(136_536, '==') }, true],
  ['one byte more', { coverImageData: jpeg(136_536, '=') }, false],
  ['a cut picture', { coverImageData: jpeg(7) }, false],
  ['a foreign character', { coverImageData: jpeg(8, '-A==') }, false],
  ['another format', { coverImageData: 'data:image/png;base64,AAAA' }, false],
  ['a secure address', { coverUrl: 'https://a.example/c.jpg' }, true],
  ['an open address', { coverUrl: 'http://a.example/c.jpg' }, false],
  ['an address with a user', { coverUrl: 'https://me@a.example/c.jpg' }, false],
])('a customer cover that is %s', async (_name, cover, isKept) => {
  expect(await sharePreparedCustomerContent({ path: 'p', title: 't', ...cover })).toBe(true);
  const sent = host.sharePreparedCustomerContent.mock.calls[0][0];
  expect(sent === JSON.stringify({ path: 'p', title: 't', ...(isKept && cover) })).toBe(true);
});
