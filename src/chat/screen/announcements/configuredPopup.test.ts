import { expect, it } from 'vitest';
import { announcementsOf } from './announcementItems';
import { classifyAdDetail, parseConfiguredPopup, toAdImageUrl } from './configuredPopup';

const proxied = '/api/v0/media/p/image-proxy?path=';

it.each([
  ['/api/v0/media/p/image/a/b.png', `${proxied}a/b.png`],
  ['/api/v0/media/p/image/a b&c=1#d.png', `${proxied}a%20b%26c%3D1%23d.png`],
  ['/api/v0/media/p/image/a%20b.png', `${proxied}a%20b.png`],
  ['/api/v0/media/p/image/../secret', undefined],
  ['/api/v0/media/p/image/%2e%2E/secret', undefined],
  ['/api/v0/media/p/image/a%5Cb.png', undefined],
  ['/api/v0/media/p/image/%', undefined],
  ['/api/v0/media/p/image/', undefined],
  ['https://pictures.example/a.png', 'https://pictures.example/a.png'],
  ['https://me:word@pictures.example/a.png', undefined],
  ['//pictures.example/a.png', undefined],
  ['javascript:alert(1)', undefined],
  [' https://pictures.example/a.png', undefined],
])('shows the picture %s from %s', (image, url) => {
  expect(toAdImageUrl(image)).toBe(url);
});

const entry = {
  product: 'orvex-APP',
  useRemote: 1,
  schemaVersion: 1,
  presentations: 'popup',
  content: {
    title: { 'zh-CN': '标题', 'en-US': 'Title' },
    description: { 'zh-CN': ['一', '二'] },
    media: { type: 'image', 'zh-CN': 'https://pictures.example/a.png' },
  },
  actions: { type: 'route', path: '/market' },
};

it.each([
  [undefined, 'local'],
  [[], 'local'],
  [{ a: 1 }, 'invalid'],
  [[{ product: 'terminal' }], 'invalid'],
  [[{ ...entry, useRemote: '1' }], 'invalid'],
  [[{ product: 'terminal' }, entry], 'remote'],
])('reads the detail %j as %s', (detail, mode) => {
  expect(classifyAdDetail(detail)).toBe(mode);
});

it('shows a campaign only in the languages that it is written in', () => {
  const ad = { code: 'NEW', detail: [entry] };
  expect(parseConfiguredPopup(ad, true)).toMatchObject({
    title: '标题',
    lines: ['一', '二'],
    path: '/market',
  });
  expect(parseConfiguredPopup(ad, false)).toBeUndefined();
});

it.each(['//evil.example', '/a\\b', 'https://evil.example', 7])('follows no route %s', (path) => {
  const detail = [{ ...entry, actions: { type: 'route', path } }];
  expect(parseConfiguredPopup({ code: 'NEW', detail }, true)).toMatchObject({ path: undefined });
});

it('shows each announcement once, and companies nothing that sells points', () => {
  const sale = { ...entry, actions: { type: 'route', path: '/personalCenter/UpgradePlan?from=ad' } };
  const codes = ['APP_HOME_MARKET_KEY', 'TOPUP_LS_KEY', 'APP_HOME_MARKET_KEY', 'UNKNOWN'];
  const ads = [...codes.map((code) => ({ code })), { code: 'SALE', detail: [sale] }];
  const keys = (isEnterprise: boolean) =>
    announcementsOf(ads, { isChinese: true, isEnterprise }).map(({ key }) => key);
  expect(keys(false)).toEqual(['APP_HOME_MARKET_KEY', 'TOPUP_LS_KEY', 'SALE']);
  expect(keys(true)).toEqual(['APP_HOME_MARKET_KEY']);
});
