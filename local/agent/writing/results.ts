/*
 * Sets each of a security's latest quarters beside the same quarter a year before, and turns one
 * such result into a row of table cells. The numbers stay raw until the row is written, so a
 * growth without a base travels as undefined and ends as "--".
 */
import { quarterlyResults } from '../../market/companyFigures';
import type { Security } from '../../market/securities';
import { percentText, sumText, type Language } from './facts';

/**
 * A missing or zero base gives undefined instead of a division by zero. From 100 to 120 is about
 * 20.
 */
const growth = (now: number, then?: number) => (then ? (now / then - 1) * 100 : undefined);

/** The last four quarters, the latest first, each beside the same one a year before. */
export function lastResults(security: Security) {
  const quarters = quarterlyResults(security);
  return quarters
    .slice(-4)
    .reverse()
    .map(({ label, revenue, netProfit }) => {
      const [year, quarter] = label.split(' ');
      // "2025 Q1" looks for "2024 Q1". The search goes through all quarters, because the earlier
      // one lies outside the last four.
      const before = quarters.find((one) => one.label === `${Number(year) - 1} ${quarter}`);
      return {
        label,
        revenue,
        revenueGrowth: growth(revenue, before?.revenue),
        netProfit,
        profitGrowth: growth(netProfit, before?.netProfit),
      };
    });
}

type Result = ReturnType<typeof lastResults>[number];

/** Quarter, revenue, its growth, net profit, its growth. */
export function resultRow(result: Result, language: Language): string[] {
  const grown = (percent?: number) => (percent === undefined ? '--' : percentText(percent));
  return [
    result.label,
    sumText(result.revenue, language),
    grown(result.revenueGrowth),
    sumText(result.netProfit, language),
    grown(result.profitGrowth),
  ];
}
