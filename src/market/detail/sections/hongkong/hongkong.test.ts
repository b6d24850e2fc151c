// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { summarizeHoldings } from './HkDragonTigerBoard';
import { compassDate } from './WarrantCompass';
import { buildWarrantTurnoverQuery, parseWarrantTurnover } from './warrantTurnover';

const holding = (EstimatedMarketValue: unknown, place: number) => ({
  Name: `broker ${place}`,
  EstimatedMarketValue,
  Id: place,
});

it.each([
  [['HK$ 20', '5,0', 30, '--'], '3家', '100.00%', [0.5, 0.3, 0.2]],
  [[40, 20, 10, 10, 10, 5, 5], '7家', '90.00%', [0.4, 0.2, 0.1, 0.1, 0.1, 0.1]],
  [[], '0家', '0.00%', []],
])('tells through whom a share is held: %j', (values, count, top5, shares) => {
  const { summary, holders } = summarizeHoldings(values.map(holding));
  expect([summary[0].value, summary[1].value]).toEqual([count, top5]);
  expect(holders.map(({ share }) => Number(share.toFixed(6)))).toEqual(shares);
});

const row = (ZOLTCODE: string, TURNOVER: unknown) => ({ ZOLTCODE, TURNOVER, TRADINGDATE: '2024-05-06' });

it.each([
  [[row('0700.HK', '1,0'), row('HSI.HI', 40)], { tradeDate: '20240506', totalPercent: 25 }],
  [[row('0700.HK', 50), row('HSI.HI', 40)], { tradeDate: '20240506', totalPercent: 100 }],
  [[row('0700.HK', 50), row('HSI.HI', 0)], { tradeDate: '20240506' }],
  [[], null],
])('holds a share’s trade against the index', (rows, expected) => {
  expect(parseWarrantTurnover(rows, '0700.hk')).toEqual(expected);
});

it('names each code once, and writes dates in one way', () => {
  expect(buildWarrantTurnoverQuery('hsi.hi')).toContain("ZCODES ('HSI.HI')");
  expect(['20240506', '2024-5-6', 'soon'].map(compassDate)).toEqual(['2024/05/06', '2024/05/06', 'soon']);
});
