// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { buildSecurityQuote } from './buildSecurityQuote';

initTranslations('zh-CN');

const quoteOf = (row: object) => buildSecurityQuote([{ ZOLTCODE: '600000.sh', ...row }], ' 600000.SH ');

describe('buildSecurityQuote', () => {
  it.each([
    ['a plain time', { TIME: 93005 }, { quoteTimeText: '09:30:05' }],
    ['an instant', { TIME: '1782000000000' }, { quoteTimeText: '06-21 00:00:00' }],
    ['a state by number', { TRADINGSTATUS: 99 }, { statusText: '停牌' }],
    ['a state that says nothing', { TRADINGSTATUS: 7 }, { statusText: '' }],
    ['a state in words', { TRADINGSTATUS: '停牌' }, { statusText: '停牌' }],
    ['grouped numbers', { CHANGE: '+1,234.50' }, { change: '+1,234.50', changeNum: 1234.5 }],
    ['a cell without access', { MATCH: { value: '9', noaccess: 1 } }, { price: '', priceNum: null }],
    ['the direction of the price', { MATCH: { value: 9, updown: '-1' } }, { trend: 'down' }],
  ])('reads %s', (_name, row, expected) => {
    expect(quoteOf(row)).toMatchObject(expected);
  });

  it('makes plain numbers of the metrics, by the units of each', () => {
    expect(
      quoteOf({
        VOLUME: '1,200',
        WEICHA: 12_340,
        DIVIDENDYIELDRATIO: 25_000,
        MARKETTYPE: 'hk',
        EPS_TTM_LC: 3,
      }).metrics,
    ).toMatchObject({
      volume: '1200',
      orderDifference: '123',
      dividendYieldTtm: '2.5',
      earningsPerShare: '3',
    });
  });

  it('is empty for another security', () => {
    expect(buildSecurityQuote([{ ZOLTCODE: '600001.SH' }], '600000.SH')).toMatchObject({
      name: '',
      trend: 'flat',
    });
  });
});

describe('the memory of catalogs', () => {
  beforeEach(() => vi.resetModules());

  it('keeps the 500 that changed last, also for the next start', async () => {
    const stored = new Map<string, string>();
    vi.stubGlobal('localStorage', {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, value: string) => stored.set(key, value),
    });
    const { rememberCatalog } = await import('./catalogMemory');
    for (let code = 1; code <= 500; code += 1) rememberCatalog(`C${code}`, '1|2');
    rememberCatalog('C1', '1|3');
    rememberCatalog('NEW', '1|2');
    vi.resetModules();
    const { rememberedCatalog } = await import('./catalogMemory');
    expect(['C1', 'C2', 'C3', 'NEW'].map(rememberedCatalog)).toEqual(['1|3', '', '1|2', '1|2']);
  });
});
