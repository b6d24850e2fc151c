import { type Fields, isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { askTemplate } from './askTemplate';

/** A security or a topic that editors point to. */
export interface TemplateItem {
  zoltCode: string;
  title: string;
  detail: string;
  /** The day's change in per cent, where the template knows it. */
  pct: number | null;
  tag: string;
}

const firstText = (record: Fields, ...names: string[]): string =>
  names.map((name) => textOf(record[name])).find(Boolean) ?? '';

const PERCENTS = ['change_range', 'changeRange', 'pct', 'pct_change', 'rise_and_fall', 'riseFall', 'zdf'];

function percentOf(item: Fields): number | null {
  const name = PERCENTS.find((one) => item[one] !== undefined && item[one] !== null);
  return name ? (numberOf(item[name]) ?? null) : null;
}

const toTopicItem = (topic: Fields): TemplateItem => ({
  zoltCode: firstText(topic, 'zoltcode', 'zoltCode'),
  title: firstText(topic, 'name', 'title'),
  detail: firstText(topic, 'description', 'detail'),
  pct: percentOf(topic),
  tag: '',
});

export function toStockTemplateItem(stock: Fields): TemplateItem {
  const label = recordOf(stock.label);
  return {
    zoltCode: firstText(stock, 'stock_code', 'zoltcode', 'zoltCode'),
    title: firstText(stock, 'stock_name', 'name', 'title') || textOf(label.name),
    detail: '',
    pct: percentOf(stock),
    tag:
      firstText(label, 'name', 'tag', 'tagName') ||
      firstText(stock, 'concept_name', 'conceptName', 'industry_name', 'industryName', 'industry', 'tag'),
  };
}

const jsonIn = (value: unknown): unknown => {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return null;
  }
};

const itemsOf = (list: unknown, read: (item: Fields) => TemplateItem): TemplateItem[] =>
  listOf(list)
    .filter(isRecord)
    .map(read)
    .filter(({ title, zoltCode }) => title || zoltCode);

const stocksIn = ({ content, data }: Fields): TemplateItem[] | null => {
  const list = [content, data].find(Array.isArray);
  return list ? itemsOf(list, toStockTemplateItem) : null;
};

const topicsIn = ({ topics }: Fields): TemplateItem[] | null =>
  Array.isArray(topics) ? itemsOf(topics, toTopicItem) : null;

/** Editors nest the content in several ways; the first list that is there counts, even when it is empty. */
export function parseTemplateContent(entry: unknown): TemplateItem[] {
  const content = recordOf(jsonIn(recordOf(entry).content));
  const inner = typeof content.content === 'string' ? recordOf(jsonIn(content.content)) : {};
  return topicsIn(content) ?? topicsIn(inner) ?? stocksIn(inner) ?? stocksIn(content) ?? [];
}

/** The entries of a template. */
async function loadTemplateData(condition: string): Promise<unknown[]> {
  const { status, result } = recordOf(await askTemplate(condition));
  return status === 'SUCCESS' ? listOf(recordOf(result).data) : [];
}

const loadItems = (templateId: string): Promise<TemplateItem[]> =>
  loadTemplateData(`templateId:${templateId}`).then(
    ([entry]) => parseTemplateContent(entry),
    () => [],
  );

export const loadTodayPicks = () => loadItems('A114');
export const loadHotStockRank = () => loadItems('A113');
