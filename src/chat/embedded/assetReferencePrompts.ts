/*
 * Builds the questions that market screens put to an expert. Each builder cleans its input, writes
 * a Chinese sentence and attaches one reference whose content lists the known facts line by line.
 * Missing values become empty strings on the way, and linesOf drops them, so the content holds no
 * blank lines. Securities go through securityLabel, which keeps their name, code and tag
 * consistent between the sentence and the reference.
 */
import { textOf } from '~/app/base/records/read';
import { type AssetReference, withAssetReferences } from '~/chat/engine/conversation/assetReferences';
import { stockTagText } from '~/chat/tags/codec/stockTags';

// Questions that a market screen prepares, each with the data that it is about. Agents know their Chinese wording,
// whatever language the screen speaks.

/** A cell as the screen shows it. */
type Figure = string | number | null;

interface QuoteFigures {
  currentPrice?: Figure;
  changeText?: Figure;
  netInflowAmount?: Figure;
}

const NO_FIGURE = '--';

/**
 * Null, undefined and blank text all become '--', while a real 0 stays '0', because ?? doesn't
 * treat it as missing.
 */
const figureOf = (value?: Figure): string => String(value ?? '').trim() || NO_FIGURE;

/**
 * An empty value returns '' without its label, which lets linesOf remove the whole line.
 */
const line = (label: string, value: string): string => value && `${label}：${value}`;

/**
 * Compares after normalizing, so a '--' that the screen already shows is dropped just like a
 * missing value.
 */
function field(label: string, value?: Figure): string {
  const figure = figureOf(value);
  return figure === NO_FIGURE ? '' : line(label, figure);
}

const quoteLines = ({ currentPrice, changeText, netInflowAmount }: QuoteFigures): string[] => [
  field('现价', currentPrice),
  field('涨跌幅', changeText),
  field('主力净流入', netInflowAmount),
];

const linesOf = (...lines: string[]): string => lines.filter(Boolean).join('\n');

/**
 * Falls back to the code when there is no name, and joins the two only if they differ. '贵州茅台' with
 * '600519.sh' gives the title '贵州茅台/600519.SH' and the display '贵州茅台 (600519.SH)'; the code alone
 * gives '600519.SH' for both.
 */
function securityLabel(givenName?: string, givenCode?: string) {
  const code = textOf(givenCode).toUpperCase();
  const name = textOf(givenName) || code;
  const hasBoth = code !== '' && name !== code;
  return {
    code,
    name,
    title: hasBoth ? `${name}/${code}` : name,
    display: hasBoth ? `${name} (${code})` : name,
    tag: stockTagText({ name, code }),
  };
}

const withReference = (prompt: string, reference: AssetReference): string =>
  withAssetReferences(prompt, [reference]);

/** A security that is named beside a topic. */
export function relatedStockPrompt(
  stock: QuoteFigures & { name?: string; zoltCode?: string },
  { title: topic = '' }: { title?: string },
): string {
  const { code, title, display, tag } = securityLabel(stock.name, stock.zoltCode);
  const change = textOf(stock.changeText);
  // Without a change text the sentence ends after the tag, with no dangling comma.
  return withReference(`请分析 ${tag}${change && `，涨跌幅 ${change}`}`, {
    id: `related-stock:${topic}:${code}`,
    type: 'stock-data',
    title,
    sourceTitle: `市场概览 / 热议话题 / ${topic}`,
    content: linesOf(line('所属话题', topic), line('股票', display), ...quoteLines(stock)),
  });
}

interface Beneficiary {
  zoltCode?: string;
  zoltName?: string;
  reason?: string;
  chainPosition?: string | number;
  chainName?: string;
  chainSegment?: string;
  targetPrice?: Figure;
}

/**
 * Object keys are strings, so the position is turned into one before the lookup, and 1 and '1'
 * both find '上游'.
 */
const CHAIN_POSITIONS: Record<string, string> = { 1: '上游', 2: '中游', 3: '下游' };

/** A security that gains from a topic. */
export function beneficiaryStockPrompt(item: Beneficiary, topic = '', quote: QuoteFigures = {}): string {
  const { code, name, title, display, tag } = securityLabel(item.zoltName, item.zoltCode);
  const position = String(item.chainPosition ?? '').trim();
  const segment = textOf(item.chainName) || textOf(item.chainSegment);
  // Position 1 with segment '锂矿' gives '上游 - 锂矿'. A position outside the table stands as it came,
  // and with one part missing the other appears without the dash. If both are missing, the line
  // disappears.
  const chain = [CHAIN_POSITIONS[position] ?? position, segment].filter(Boolean).join(' - ');
  // The name replaces a missing code in the id, so that two beneficiaries of one topic without
  // codes still differ.
  return withReference(`请分析 ${tag} 在「${topic}」主题下的相关性和投资价值`, {
    id: `beneficiary:${topic}:${code || name}`,
    type: 'stock-logic',
    title,
    sourceTitle: `热议话题详情 / ${topic}`,
    content: linesOf(
      line('所属话题', topic),
      line('受益标的', display),
      line('受益逻辑', textOf(item.reason)),
      line('产业链位置', chain),
      field('目标价', item.targetPrice),
      ...quoteLines(quote),
    ),
  });
}

interface Report {
  id?: string | number;
  title?: string;
  summary?: string;
  source?: string;
  publishTime?: string;
}

/** A research report about a topic. */
export function researchSummaryPrompt(report: Report, topic = ''): string {
  const named = textOf(report.title);
  // The placeholder goes into the question and the reference's title, but not into the content,
  // where the title line uses only a real title.
  const title = named || '无标题研报';
  return withReference(`请总结研报「${title}」的核心观点，并说明它与「${topic}」主题的关联`, {
    id: `research:${report.id ?? ''}`,
    type: 'research',
    title,
    sourceTitle: `热议话题详情 / ${topic}`,
    content: linesOf(
      line('所属话题', topic),
      line('研报标题', named),
      line('摘要', textOf(report.summary)),
      line('来源', textOf(report.source)),
      line('发布时间', textOf(report.publishTime)),
    ),
  });
}

interface WatchedStock {
  name?: string;
  code?: string;
  price?: Figure;
  percent?: Figure;
  change?: Figure;
  volume?: Figure;
  turnover?: Figure;
}

/** A row of the watchlist. */
export function watchlistStockPrompt(stock: WatchedStock): string {
  const { code, title, display, tag } = securityLabel(stock.name, stock.code);
  // The sentence names every figure and shows '--' for a missing one, whereas the content below
  // omits it. A price of 0 appears in both.
  const figures = `最新价 ${figureOf(stock.price)}，涨跌幅 ${figureOf(stock.percent)}，涨跌额 ${figureOf(stock.change)}`;
  const trade = `成交量 ${figureOf(stock.volume)}，成交额 ${figureOf(stock.turnover)}`;
  return withReference(`请基于当前实时行情分析这只自选股：${tag}，${figures}，${trade}`, {
    id: `watchlist-stock:${code}`,
    type: 'stock-data',
    title,
    sourceTitle: '我的自选 / 自选标的',
    content: linesOf(
      line('标的', display),
      field('现价', stock.price),
      field('涨跌幅', stock.percent),
      field('涨跌额', stock.change),
      field('成交量', stock.volume),
      field('成交额', stock.turnover),
    ),
  });
}

/**
 * The reference takes the content, or the summary when the content is blank. The id is used as it
 * stands, without the kind of prefix that the other builders add.
 */
interface Topic {
  id: string;
  title?: string;
  content?: string;
  summary?: string;
}

/** A hot topic, with its full text. */
export const hotTopicPickPrompt = ({ id, title = '', content, summary }: Topic): string =>
  withReference(`请帮我选「${title}」相关主题值得关注的A股标的`, {
    id,
    type: 'hot-topic',
    title,
    content: textOf(content) || textOf(summary),
  });
