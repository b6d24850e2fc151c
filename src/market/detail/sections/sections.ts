/*
 * Maps the name of each information section to a function that imports its component, with its
 * height and, for some, the markets it belongs to. Nothing is imported until a load function is
 * called, so opening one section doesn't fetch the code of the rest. Each load resolves to the
 * component itself, not to its module.
 */
import type { Sections } from '~/market/cards/frame/SectionProps';

/**
 * News, big events and reports live in one module. Repeated imports of it share a single copy, so
 * the second section costs no further download.
 */
const feeds = () => import('./FeedSections');
const trades = () => import('./trades/TradeSources');
/** Their data is ready, their look isn't. */
const NOWHERE = { markets: [] };

export const informationSections: Sections = {
  companyIntroduction: {
    // The module exports by name, so the component has to be picked out of it before it is handed
    // on.
    load: () => import('./company/CompanyIntroductionCard').then((m) => m.CompanyIntroductionCard),
    height: 820,
  },
  aiInsight: {
    load: () => import('./insight/AiInsightSection').then((m) => m.AiInsightSection),
    height: 420,
  },
  news: { load: () => feeds().then((m) => m.InfoBoardSection), height: 480 },
  bigEvent: { load: () => feeds().then((m) => m.BigEventSection), height: 480 },
  hkDragonTiger: {
    load: () => import('./hongkong/HkDragonTigerBoard').then((m) => m.HkDragonTigerBoard),
    markets: ['hk'],
    height: 320,
  },
  warrantCompass: {
    load: () => import('./hongkong/WarrantCompass').then((m) => m.WarrantCompass),
    markets: ['hk'],
    height: 320,
  },
  mainlandDividend: {
    load: () => import('./dividends/DividendSection').then((m) => m.DividendSection),
    markets: ['cn'],
    height: 420,
  },
  financeStats: {
    load: () => import('./dividends/FinanceStatsSection').then((m) => m.FinanceStatsSection),
    height: 200,
  },
  deal: { load: () => trades().then((m) => m.DealSources), ...NOWHERE },
  sector: { load: () => trades().then((m) => m.SectorSources), ...NOWHERE },
  monthlyReturn: {
    load: () => import('./returns/ReturnSection').then((m) => m.ReturnSection),
    height: 460,
  },
  report: { load: () => feeds().then((m) => m.ReportSection), height: 480 },
};
