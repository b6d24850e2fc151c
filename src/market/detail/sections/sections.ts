import type { Sections } from '~/market/detail/page/SectionProps';

const feeds = () => import('./FeedSections');

export const informationSections: Sections = {
  news: { load: () => feeds().then((m) => m.InfoBoardSection), height: 480 },
  bigEvent: { load: () => feeds().then((m) => m.BigEventSection), height: 480 },
  monthlyReturn: {
    load: () => import('./returns/ReturnSection').then((m) => m.ReturnSection),
    height: 460,
  },
  report: { load: () => feeds().then((m) => m.ReportSection), height: 480 },
};
