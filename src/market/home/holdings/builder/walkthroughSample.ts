import type { PortfolioBuilderRow } from './PortfolioBuilder';

/** What a beginner tries the builder with. */
export const WALKTHROUGH_SAMPLE_ROWS: PortfolioBuilderRow[] = [
  { code: '600519.SH', name: '贵州茅台', quantity: 10, cost: 1682 },
  { code: '300750.SZ', name: '宁德时代', quantity: 100, cost: 189.5 },
  { code: '0700.HK', name: '腾讯控股', quantity: 50, cost: 372.4 },
  { code: '601318.SH', name: '中国平安', quantity: 300, cost: 43.86 },
  { code: 'NVDA.O', name: 'NVDA', quantity: 50, cost: 118.2 },
  { code: '510500.SH', name: '510500', quantity: 1000, cost: 6.42 },
];
