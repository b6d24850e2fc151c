// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { basisPointsText } from '../forex/ForexPane';
import { bestRate } from '../forex/loadBestBankRates';
import { economyValueText, formatEconomyPeriod } from './EconomyCard';

it('finds the best price, the first of equal ones, and what to compare it with', () => {
  // B and C tie at the top, which shows that the first one wins. The last bank is the benchmark,
  // though its price is the lowest.
  const quotes = [
    { bank: 'A', price: 700.1 },
    { bank: 'B', price: 701.2 },
    { bank: 'C', price: 701.2 },
    { bank: '中国银行', price: 699 },
  ];
  const isHigher = (price: number, than: number) => price > than;
  expect(bestRate(quotes, isHigher)).toEqual({ bank: 'B', price: 701.2, benchmark: quotes[3] });
  // The benchmark is also known by its English name in mixed case, and may be the best bank
  // itself.
  expect(bestRate([{ bank: 'Bank of CHINA', price: 1 }], isHigher)?.benchmark?.price).toBe(1);
  // Without the benchmark bank the best rate still stands, with a null benchmark.
  expect(bestRate(quotes.slice(0, 3), isHigher)?.benchmark).toBeNull();
  expect(bestRate([], isHigher)).toBeNull();
});

// Each row gives the freq, then the Chinese and the English text for one date. An unknown freq
// such as 周 falls through to month and day.
it.each([
  ['年', '2024年', '2024'],
  ['Q', '2季度', 'Q2'],
  ['M', '6月', '6M'],
  ['周', '06-30', '06-30'],
])('names the span of a value that comes by "%s"', (freq, chinese, english) => {
  expect([false, true].map((isEnglish) => formatEconomyPeriod('2024-06-30', freq, isEnglish))).toEqual([
    chinese,
    english,
  ]);
  // Six digits are no full date, so whatever the freq, the result is NO_VALUE.
  expect(formatEconomyPeriod('202406', freq, false)).toBe('--');
});

it.each([
  [12345.6, '12346'],
  [3.14159, '3.14'],
  [-0.5, '-0.50'],
  [undefined, '--'],
])('shows the value %s as %s', (value, text) => {
  expect(economyValueText(value)).toBe(text);
});

it('counts changes of currencies in basis points', () => {
  expect([-0.00123, 0.01, null].map(basisPointsText)).toEqual(['-0.001bp', '+0.010bp', '--']);
});
