import type { AnnouncementItem } from '~/tasks/onboarding/HomeAnnouncementPopup';
import advisor from './pictures/advisor.svg';
import economic from './pictures/economic.svg';
import holdings from './pictures/holdings.svg';
import industry from './pictures/industry.svg';
import market from './pictures/market.svg';
import meeting from './pictures/meeting.svg';
import stock from './pictures/stock.svg';
import topup from './pictures/topup.svg';
import watchlist from './pictures/watchlist.svg';

type Target = { kind: 'topup' } | { kind: 'home'; tabKey: string } | { kind: 'expert'; focus: string };

interface BuiltInAnnouncement {
  item: AnnouncementItem;
  /** The value of the address that shows it without the service. */
  previewKey: string;
}

/** The title's key is the prefix and "Title"; the lines follow it as "Line1" to "Line3". */
const announcement = (
  key: string,
  previewKey: string,
  target: Target,
  texts: string,
  image: string,
  line = 'Line',
): BuiltInAnnouncement => ({
  previewKey,
  item: {
    ...target,
    key,
    title: `${texts}Title`,
    lines: [1, 2, 3].map((number) => `${texts}${line}${number}`),
    image,
    closeOnRead: true,
  },
});

const home = (key: string, tabKey: string, texts: string, image: string) =>
  announcement(key, 'my-home', { kind: 'home', tabKey }, texts, image);
const expert = (key: string, previewKey: string, focus: string, texts: string, image: string) =>
  announcement(key, previewKey, { kind: 'expert', focus }, texts, image);

/** What the application announces itself, in the order of the previews. The service only names their codes. */
export const builtInAnnouncements: BuiltInAnnouncement[] = [
  announcement('TOPUP_LS_KEY', 'topup', { kind: 'topup' }, 'TopupAnnouncement', topup, 'DescLine'),
  home('APP_HOME_MARKET_KEY', 'market', 'MyHomeMarket', market),
  home('APP_HOME_WATCHLIST_KEY', 'watchlist', 'MyHomeWatchlist', watchlist),
  home('APP_HOME_HOLDINGS_KEY', 'holdings', 'MyHomeHoldings', holdings),
  expert('APP_MEETING_EXPERT_AGENT', 'meeting', 'meeting', 'MeetingExpertAd', meeting),
  expert('APP_EXPERT_STOCK_AGENT', 'expert-stock', 'stock', 'ExpertStockAd', stock),
  expert('APP_EXPERT_ADVISOR_AGENT', 'expert-advisor', 'advisor', 'ExpertAdvisorAd', advisor),
  expert('APP_INDUSTRY_AGENT_KEY', 'industry-research', 'industry', 'IndustryResearchLaunchPopup', industry),
  expert('APP_ECONOMIC_RESEARCH_AGENT_KEY', 'economic-research', 'economic', 'EconomicResearchAd', economic),
];

const previewKeys = ['stop-point', ...builtInAnnouncements.map(({ previewKey }) => previewKey)];

/** Popups that the address asks for, separated by commas, or "all" of them. */
export function readPreviewKeys(value: string | null): string[] {
  const wanted = (value ?? '').trim().toLowerCase();
  if (wanted === 'all') return previewKeys;
  return wanted
    .split(',')
    .map((key) => key.trim())
    .filter((key) => previewKeys.includes(key));
}
