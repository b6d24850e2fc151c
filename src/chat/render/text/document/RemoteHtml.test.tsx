// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { initTranslations } from '~/i18n/translate';
import { RemoteHtml } from './RemoteHtml';

initTranslations('zh-CN');

const fetchMock = vi.fn<typeof fetch>();
const box = document.body;
const message = () => box.querySelector('.RemoteHtml-message')?.textContent;
const show = (url: string) => drawn(<RemoteHtml url={url} itemContextId="c1" />);

beforeEach(() => {
  vi.stubGlobal(
    'fetch',
    fetchMock.mockReset().mockImplementation(async () => new Response(deck)),
  );
});

const deck =
  '<!doctype html><div id="app"><div id="rail"></div><div id=stage><a href="#two">2</a></div></div>';

it.each([
  ['no HTML file', 'project/report.pdf'],
  ['on another host', 'https://evil.example/trellin/files/f1/report.html'],
  ['on our host in the clear', `${PRODUCT_ORIGIN.replace('https:', 'http:')}/report.html`],
  ['not from the file service', `${window.location.origin}/report.html`],
])('refuses a file that is %s', async (_name, url) => {
  await show(url);
  expect(message()).toBe('当前 HTML 文件来源不可信，已阻止预览，请下载后查看。');
  expect(fetchMock).not.toHaveBeenCalled();
});

it('shows a page as a stranger, with its links and slides in place', async () => {
  await show('project/deck.html');
  const [address] = fetchMock.mock.lastCall!;
  expect(address).toBe('/trellin/estuary/c1/project/deck.html?redirect=false');
  const frame = box.querySelector('iframe')!;
  expect(frame.getAttribute('sandbox')).toBe('allow-scripts allow-downloads');
  expect(frame.getAttribute('referrerpolicy')).toBe('no-referrer');
  expect(frame.getAttribute('srcdoc')).toMatch(
    /^<!DOCTYPE html>\n<html><head><script>.*'zlobject'.*<\/script><base .*data-mobile-ppt-html-layout/s,
  );
  expect(frame.getAttribute('srcdoc')).toContain('href="about:srcdoc#two"');
});

it('says why a page does not load', async () => {
  fetchMock.mockResolvedValue(new Response('', { status: 404 }));
  await show('project/report.html');
  expect(message()).toBe('HTML 预览加载失败（HTTP 404），可下载后查看。');
});
