// @vitest-environment jsdom
// @vitest-environment-options { "url": "https://m.orvex.example/" }
import { MemoryRouter } from 'react-router';
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { NewsDetailPage } from './NewsDetailPage';

initTranslations('zh-CN');

const drawOriginal = (address: string) =>
  drawn(
    <MemoryRouter initialEntries={[`/news/original?url=${encodeURIComponent(address)}`]}>
      <NewsDetailPage originalOnly />
    </MemoryRouter>,
  );

it.each([
  ['an article', 'https://a.news.example/1', true],
  ['a page elsewhere', 'https://a.example/1', false],
  ['a file that somebody has stored with us', 'https://files.orvex.example/trellin/files/f1/x.html', false],
])('a link to %s: shown within the application %s', async (_name, address, isShown) => {
  const page = await drawOriginal(address);
  expect(page.querySelector('iframe') !== null).toBe(isShown);
});

it('leaves an article outside where it may reach the phone', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('zlobject', {});
  const page = await drawOriginal('https://a.news.example/1');
  await act(() => vi.advanceTimersByTimeAsync(3000));
  expect(page.querySelector('iframe')).toBeNull();
  expect(page.textContent).toContain('a.news.example');
});
