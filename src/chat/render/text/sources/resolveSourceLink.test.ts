// @vitest-environment jsdom
import { Toast } from 'antd-mobile';
import { beforeEach, expect, it, vi } from 'vitest';
import { OPEN_NEWS_EVENT } from '~/app/base/links/newsLink';
import { announcementPageUrl, newsPageUrl } from '~/app/base/settings';
import { initTranslations } from '~/i18n/translate';
import { resolveSourceLink } from './resolveSourceLink';

initTranslations('zh-CN');
const showToast = vi.spyOn(Toast, 'show').mockReturnValue({ close: () => {} });
const openWindow = vi.spyOn(window, 'open').mockReturnValue(null);
const fetchMock = vi.fn<typeof fetch>();
vi.stubGlobal('fetch', fetchMock);
vi.spyOn(console, 'error').mockReturnValue();

beforeEach(() => {
  showToast.mockClear();
  openWindow.mockClear();
  fetchMock.mockReset().mockImplementation(async () => Response.json({ docs: [{ code: ['77'] }] }));
});

it.each([
  ['its own link', { type: 'YQ', url: ' ', chunk: { url: 'https://a.example/x' } }, 'https://a.example/x'],
  ['a link without a scheme', { type: 'N', url: '//a.example/x' }, 'https://a.example/x'],
  [
    "the terminal's page of a news item",
    { type: 'N', docIdEncry: 'AB' },
    `${newsPageUrl}?code=77&lan=zh&newsopenstyle=zolt&terminaltitle=Zolt%20Orvex#/AB`,
  ],
  [
    "the terminal's page of an announcement",
    { type: 'A', encry_doc_id: 'AB' },
    `${announcementPageUrl}?code=77&lan=cn&terminaltitle=Zolt%20Orvex#/NA/AB`,
  ],
])('opens %s', async (_name, source, address) => {
  expect(await resolveSourceLink(source)).toBe(true);
  expect(openWindow.mock.lastCall?.[0]).toBe(address);
});

it('opens one page for two taps', async () => {
  const source = { type: 'N', docIdEncry: 'AB' };
  await Promise.all([resolveSourceLink(source), resolveSourceLink(source)]);
  expect(openWindow).toHaveBeenCalledOnce();
});

it('opens news of the house in its own reader', async () => {
  vi.stubGlobal('location', new URL('https://app.orvex.example/'));
  const opened = vi.fn((event: Event) => event.preventDefault());
  window.addEventListener(OPEN_NEWS_EVENT, opened);
  expect(await resolveSourceLink({ type: 'N', url: 'https://www.news.example/1' })).toBe(true);
  expect(opened).toHaveBeenCalledOnce();
  expect(openWindow).not.toHaveBeenCalled();
});

it.each([
  ['a script', { type: 'N', url: 'javascript:alert(1)' }],
  ['nothing', { type: 'R', docIdEncry: 'AB' }],
  ['a document that the service does not know', { type: 'N', docIdEncry: 'gone' }],
])('says so when a source links to %s', async (_name, source) => {
  fetchMock.mockResolvedValue(new Response('', { status: 404 }));
  expect(await resolveSourceLink(source)).toBe(false);
  await vi.waitFor(() => expect(showToast.mock.lastCall).toMatchObject([{ content: '暂无原始链接' }]));
  expect(openWindow).not.toHaveBeenCalled();
});
