// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { isTrustedNewsHost, OPEN_NEWS_EVENT, openNewsOriginal, toSafeHttpUrl } from './newsLink';

afterEach(() => {
  vi.unstubAllGlobals();
  window.location.hash = '';
});

it.each([
  ['https://News.example/a b', 'https://news.example/a%20b'],
  ['javascript:alert(1)', ''],
  ['https://user:secret@news.example/', ''],
  ['/relative', ''],
])('%s is safe as "%s"', (address, safe) => {
  expect(toSafeHttpUrl(address)).toBe(safe);
});

it.each([
  ['https://m.orvex.example/app/', 'https://a.news.example/1', true],
  ['https://m.orvex.example/app/', 'https://evilnews.example/1', false],
  ['http://m.orvex.example/app/', 'https://a.news.example/1', false],
  ['https://elsewhere.example/', 'https://a.news.example/1', false],
])('on %s, %s opens inside: %s', (page, article, isTrusted) => {
  vi.stubGlobal('location', new URL(page));
  expect(isTrustedNewsHost(article)).toBe(isTrusted);
});

it('sets the route itself only when nobody else opens the article', () => {
  const take = (event: Event) => event.preventDefault();
  window.addEventListener(OPEN_NEWS_EVENT, take);
  expect(openNewsOriginal('https://news.example/1')).toBe(true);
  expect(window.location.hash).toBe('');
  window.removeEventListener(OPEN_NEWS_EVENT, take);
  openNewsOriginal('https://news.example/1');
  expect(window.location.hash).toBe('#/news/original?url=https%3A%2F%2Fnews.example%2F1');
});
