// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { loadSharedCreative } from './loadSharedCreative';

const answerWith = (reply: unknown, status = 200) =>
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(reply), { status }));
const load = () => loadSharedCreative('a/b', new AbortController().signal);

afterEach(() => vi.unstubAllGlobals());

it.each([
  [
    'in an envelope, by its creative',
    {
      code: '0',
      data: {
        digitalHuman: { displayName: '陈昊', avatarUrl: 'https://a.example/1.png' },
        creative: { creativeName: '手册', contentFormat: 'html', contentUrl: '/trellin/files/1/a.html' },
      },
    },
    {
      title: '手册',
      advisor: '陈昊',
      avatarUrl: 'https://a.example/1.png',
      pageUrl: `${window.location.origin}/trellin/files/1/a.html`,
    },
  ],
  [
    'by itself, flat',
    { creativeName: '图', digitalHumanName: '陈昊', creativeHtmlUrl: '/trellin/files/1/a.html' },
    { title: '图', advisor: '陈昊', pageUrl: `${window.location.origin}/trellin/files/1/a.html` },
  ],
  [
    'with a page that isn’t ours, and little else',
    { code: 0, data: { contentFormat: 'HTML', contentUrl: 'https://other.example/a.html' } },
    { title: 'ZoltAI创意分享', advisor: 'ZoltAI', pageUrl: '' },
  ],
  ['as a picture', { contentFormat: 'PNG', contentUrl: '/trellin/files/1/a.png' }, { pageUrl: '' }],
])('reads a share that comes %s', async (_name, reply, expected) => {
  answerWith(reply);
  expect(await load()).toMatchObject(expected);
});

it.each([
  ['another code', { code: 200, data: {} }],
  ['success false', { success: false }],
  ['null', null],
  ['a status', {}, 404],
])('takes %s for a failure', async (_name, reply, status?: number) => {
  answerWith(reply, status);
  await expect(load()).rejects.toThrow();
});
