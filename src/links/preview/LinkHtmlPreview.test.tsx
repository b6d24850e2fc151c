// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { setManualVisible } from '~/app/host/page/pageVisibility';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { LinkHtmlPreview } from './LinkHtmlPreview';

initTranslations('zh-CN');

const ADDRESS = '/trellin/files/f1/page.html';
const fetchMock = vi.fn<typeof fetch>();
const frame = () => document.querySelector('iframe');
const boxHeight = () => document.querySelector('section')?.style.height;

beforeEach(() => {
  vi.stubGlobal('fetch', fetchMock);
  fetchMock.mockReset().mockImplementation(async () => new Response('<header>A</header><a href="#b">b</a>'));
});

it.each(['', 'https://elsewhere.example/trellin/files/f1/page.html', '/page.html'])(
  'shows nothing of a page at "%s"',
  async (url) => {
    const page = await drawn(<LinkHtmlPreview url={url} />);
    expect(page.innerHTML).toBe('');
    expect(fetchMock).not.toHaveBeenCalled();
  },
);

it('shows a page as a stranger, as tall as it says, and only while somebody looks', async () => {
  await drawn(<LinkHtmlPreview url={ADDRESS} documentScroll />);
  expect(frame()?.getAttribute('sandbox')).toBe('allow-scripts');
  const [head, body] = String(frame()?.getAttribute('srcdoc')).split('</head>');
  expect(head).toMatch(
    /^<html><head><script>.*'zlobject'.*<base href="http:\/\/localhost:3000\/trellin\/files\/f1\/page.html">/s,
  );
  expect(body).toContain('<header>A</header><a href="about:srcdoc#b">');

  const hear = (height: unknown, source: Window | null = frame()!.contentWindow) =>
    act(async () => {
      const data = { type: 'orvex-preview-height', height };
      window.dispatchEvent(new MessageEvent('message', { source, data }));
    });
  await hear(532.2);
  for (const height of [0, -5, 100_001, '700', Number.NaN]) await hear(height);
  await hear(700, window);
  expect(boxHeight()).toBe('533px');

  await act(async () => setManualVisible(false));
  expect(frame()).toBeNull();
  expect(boxHeight()).toBe('533px');
  await act(async () => setManualVisible(true));
  expect(frame()).not.toBeNull();
  expect(fetchMock).toHaveBeenCalledTimes(2);
});

it('offers to load again what has failed', async () => {
  fetchMock.mockResolvedValueOnce(new Response('', { status: 500 }));
  const page = await drawn(<LinkHtmlPreview url={ADDRESS} />);
  expect(page.textContent).toBe('HTML 预览暂不可用重新加载');
  await act(async () => page.querySelector('button')?.click());
  expect(frame()).not.toBeNull();
});
