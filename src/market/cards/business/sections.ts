import type { Sections } from '~/market/detail/page/SectionProps';

export const businessSections: Sections = {
  marginFinancing: {
    load: () => import('./margin/MarginTradingSection').then((m) => m.MarginTradingSection),
    markets: ['cn'],
    height: 640,
  },
  currentManage: {
    load: () => import('./management/CurrentManagementSection').then((m) => m.CurrentManagementSection),
    markets: ['cn'],
    height: 620,
  },
  mustReadBulletin: {
    load: () => import('./bulletins/MustReadBulletinsSection').then((m) => m.MustReadBulletinsSection),
    height: 240,
  },
  institutionView: {
    load: () => import('./institutions/InstitutionViewSection').then((m) => m.InstitutionViewSection),
    height: 350,
  },
  hkStockHolding: {
    load: () => import('./connect/ConnectHoldingsSection').then((m) => m.ConnectHoldingsSection),
    markets: ['hk'],
    height: 420,
  },
  shareholder: {
    load: () => import('./shareholders/ShareholdersSection').then((m) => m.ShareholdersSection),
    markets: ['cn'],
    height: 420,
  },
  shortSelling: {
    load: () => import('./shorts/ShortSellingSection').then((m) => m.ShortSellingSection),
    markets: ['hk'],
    height: 420,
  },
  valuation: {
    load: () => import('./valuation/ValuationSection').then((m) => m.ValuationSection),
    height: 280,
  },
};
