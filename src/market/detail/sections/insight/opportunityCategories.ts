/*
 * Decides what a card is about and what follows from that: its place in the list, whether it is
 * shown here, and which message keys and colour it gets. The lookups by name are built once from
 * the category table, whose order is also the order on screen, so moving a row moves cards. The
 * exported functions go through categoryOf, which returns undefined for an unknown subject, and
 * each has an answer for that case.
 */
import { textOf } from '~/app/base/records/read';

interface Category {
  key: string;
  /** End the keys of its messages. */
  name: string;
  badge: string;
  accent: string;
  aliases: readonly string[];
}

/**
 * The aliases are split at a comma with a space, so no single alias may contain that pair.
 */
const row = (key: string, name: string, badge: string, accent: string, aliases: string): Category => ({
  key,
  name,
  badge,
  accent,
  aliases: aliases.split(', '),
});

/** What cards are about, in the order in which they show. */
const CATEGORIES: readonly Category[] = [
  row('C010', 'ImportantNow', 'Signal', '#E9A023', '此刻最重要, What Matters Now'),
  row('1', 'Hot', 'Hot', '#DE965A', '市场热议, 热点话题, Hot, Hot Topics, Market Discussion, Topics'),
  row(
    '13',
    'NewsBrief',
    'Summary',
    '#6E9EE0',
    'AI资讯简报, AI News Brief, AI News Briefing, AI Brief News, Brief, NewsBrief',
  ),
  row(
    '2',
    'Event',
    'Announcement',
    '#CB853E',
    '重大事件, Major Event, Major Events, Material Event, Material Events, Material',
  ),
  row(
    '3',
    'Earnings',
    'Key',
    '#4986A6',
    '业绩财报, 财报数据, Financial Results, Financial Data, Financial Report, Financial Reports, Earnings Report, Earnings Reports, Earnings',
  ),
  row(
    '6',
    'Abnormal',
    'Signal',
    '#73B9A1',
    '异动分析, Unusual Move, Unusual Moves, Abnormal Movement, Abnormal Movement Analysis, Abnormal Move Analysis, Moves',
  ),
  row(
    '5',
    'MoneyFlow',
    'MainForce',
    '#E4C557',
    '资金流向, Fund Flow, Fund Flows, Capital Flow, Capital Flows, Flows',
  ),
  row('7', 'Technical', 'Trend', '#7E66BF', '技术分析, Technical Analysis, Tech'),
  row('8', 'Sector', 'Resonance', '#6D78A4', '板块联动, Sector Linkage, Sector Correlation, Sector'),
  row(
    '9',
    'Popularity',
    'Popularity',
    '#9DA9B4',
    '人气榜, Popular Ranking, Popular Rankings, Popularity Ranking, Popularity Rankings, Popularity, Popular',
  ),
  row(
    '4',
    'Institution',
    'Research',
    '#A293D6',
    '机构观点, Institutional View, Institutional Views, Institutional Opinion, Institutional Opinions, Views',
  ),
  row(
    '12',
    'Company',
    'Highlight',
    '#E8C173',
    '公司短评, Company Brief, Company Snapshot, Company Commentary, Snapshot',
  ),
  row('10', 'Investment', 'Driver', '#6E9EE0', '投资逻辑, Investment Logic, Investment Thesis, Thesis'),
  row('11', 'Risk', 'Warning', '#D35556', '风险提示, Risk Warning, Risk Warnings, Risk Alert, Risk'),
];
const NO_ACCENT = '#9DA9B4';

/**
 * Names from the table and names from a card must both pass through here to meet: fund_flows and
 * Fund Flows both become fundflows. NFKC also folds full-width letters into plain ones.
 */
const normalized = (name: string) =>
  name
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\s_-]/g, '');

const byAlias = new Map(
  CATEGORIES.flatMap((category) => category.aliases.map((alias) => [normalized(alias), category] as const)),
);
/**
 * C010 does not parse, counts as 0 and comes first. This order, not that of the table, settles
 * which category wins when a tag contains two Chinese names: 风险提示 together with 技术分析 gives 7, not
 * 11.
 */
const byNumber = [...CATEGORIES].sort((one, other) => (parseInt(one.key) || 0) - (parseInt(other.key) || 0));
const isChinese = (text: string) => /[\u3400-\u9fff]/.test(text);
const chineseAliases = byNumber.flatMap((category) =>
  category.aliases.filter(isChinese).map((alias) => ({ category, alias: normalized(alias) })),
);

/** As the service names a card's subject. */
export interface Subject {
  tagNo: string;
  tag: string;
  displayTag: string;
}

/** By its number, by one of its names, or by a Chinese name within a longer one. */
function categoryOf({ tagNo, tag, displayTag }: Subject): Category | undefined {
  // 010 becomes 10 and finds its row, while C010 is not all digits and matches its key as it is.
  const number = /^\d+$/.test(tagNo) ? textOf(Number(tagNo)) : tagNo;
  // The number decides before any name. Then tagNo itself is tried as a name, followed by tag and
  // displayTag.
  const known =
    CATEGORIES.find(({ key }) => key === number) ??
    [tagNo, tag, displayTag].map((name) => byAlias.get(normalized(name))).find(Boolean);
  const name = normalized(tag);
  // This also stops an empty tag, which would otherwise count as part of the first alias and match
  // it.
  if (known || !isChinese(name)) return known;
  // Works in both directions: a tag may hold the alias, or be a shorter piece of it, as 资金 is of
  // 资金流向.
  return chineseAliases.find(({ alias }) => name.includes(alias) || alias.includes(name))?.category;
}

/** Cards about anything else come last. */
export function categoryOrderOf(card: Subject): number {
  const category = categoryOf(card);
  return category ? CATEGORIES.indexOf(category) : CATEGORIES.length;
}

/** These have sections of their own. */
const ELSEWHERE = ['MoneyFlow', 'Technical', 'Sector', 'Popularity'];

/**
 * A card of unknown category becomes "", which is not on the list, and so it is shown.
 */
export const isShownHere = (card: Subject): boolean => !ELSEWHERE.includes(categoryOf(card)?.name ?? '');

export const isThesis = (card: Subject): boolean => categoryOf(card)?.name === 'Investment';
export const isImportantNow = (card: Subject): boolean => categoryOf(card)?.name === 'ImportantNow';

interface CategoryPresentation {
  /** Keys of messages; "" for an unknown category. */
  categoryKey: string;
  badgeKey: string;
  /** The service's own words, which come before ours. */
  category: string;
  badge: string;
  accent: string;
}

export function categoryPresentationOf(card: Subject & { badge: string }): CategoryPresentation {
  const category = categoryOf(card);
  // An unknown category falls back to the card's own tag, since it has no message key; a known one
  // leaves the text empty unless the service sent a displayTag.
  return {
    categoryKey: category ? `assetsStockOpportunityCategory${category.name}` : '',
    badgeKey: category ? `assetsStockOpportunityBadge${category.badge}` : '',
    category: card.displayTag || (category ? '' : card.tag),
    badge: card.badge,
    accent: category?.accent ?? NO_ACCENT,
  };
}
