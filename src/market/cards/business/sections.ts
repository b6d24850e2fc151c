/*
 * Lists the business cards by key, each with a loader, a height and, for some, the markets it is
 * meant for. Each load is a dynamic import, so a card's code is only asked for when load is
 * called, and its named component is then picked from the module.
 */
import type { Sections } from '../frame/SectionProps';

/**
 * The markets are coarser than the cards' own checks: under cn, MarginTradingSection still renders
 * nothing unless isAShareCode accepts the code.
 */
export const businessSections: Sections = {
  marginFinancing: {
    load: () => import('./margin/MarginTradingSection').then((m) => m.MarginTradingSection),
    markets: ['cn'],
    height: 622,
  },
  currentManage: {
    load: () => import('./management/CurrentManagementSection').then((m) => m.CurrentManagementSection),
    markets: ['cn'],
    height: 800,
  },
  mustReadBulletin: {
    load: () => import('./bulletins/MustReadBulletinsSection').then((m) => m.MustReadBulletinsSection),
    height: 250,
  },
  institutionView: {
    load: () => import('./institutions/InstitutionViewSection').then((m) => m.InstitutionViewSection),
    height: 348,
  },
  hkStockHolding: {
    load: () => import('./connect/ConnectHoldingsSection').then((m) => m.ConnectHoldingsSection),
    markets: ['hk'],
    height: 401,
  },
  shareholder: {
    load: () => import('./shareholders/ShareholdersSection').then((m) => m.ShareholdersSection),
    markets: ['cn'],
    height: 395,
  },
  shortSelling: {
    load: () => import('./shorts/ShortSellingSection').then((m) => m.ShortSellingSection),
    markets: ['hk'],
    height: 402,
  },
  valuation: {
    load: () => import('./valuation/ValuationSection').then((m) => m.ValuationSection),
    height: 260,
  },
};
