/*
 * Registers three capital sections for lazy loading: each component arrives by a dynamic import
 * when its `load` is called, beside a height and, for two of them, a list of markets.
 */
import type { Sections } from '../frame/SectionProps';

export const capitalSections: Sections = {
  capitalDistribution: {
    load: () => import('./CapitalDistributionSection').then((m) => m.CapitalDistributionSection),
    markets: ['cn', 'hk', 'tw'],
    height: 484,
  },
  moneyFlow: {
    load: () => import('./MoneyFlowSection').then((m) => m.MoneyFlowSection),
    markets: ['cn'],
    height: 384,
  },
  capitalChip: {
    load: () => import('./ChipDistributionSection').then((m) => m.ChipDistributionSection),
    height: 400,
  },
};
