// @vitest-environment jsdom
// @vitest-environment-options { "url": "https://m.orvex.example/" }
import { MemoryRouter } from 'react-router';
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { NewsDetailPage } from './NewsDetailPage';

initTranslations('zh-CN');

it.each([
  ['an article', 'https://a.news.example/1', true],
  ['a page elsewhere', 'https://a.example/1', false],
  ['a file that somebody has stored with us', 'https://files.orvex.example/trellin/files/f1/x.html', false],
])('a link to %s: shown within the application %s', async (_name, address, isShown) => {
  const page = await drawn(
    <MemoryRouter initialEntries={[`/news/original?url=${encodeURIComponent(address)}`]}>
      <NewsDetailPage originalOnly />
    </MemoryRouter>,
  );
  expect(page.querySelector('iframe') !== null).toBe(isShown);
});
