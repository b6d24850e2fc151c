import { listOf, recordOf } from '~/app/base/records/read';
import { asText, localizedText, presentOf } from './rowValues';

export interface CatalogOption {
  key: string;
  label: string;
}

/** A kind of meeting; `sortLabel` is the same in all languages. */
export interface MeetingProperty extends CatalogOption {
  sortLabel: string;
}

export interface MeetingVariety extends CatalogOption {
  categories: CatalogOption[];
}

/** What the lists can be narrowed down to. */
export interface MeetingCatalog {
  properties: MeetingProperty[];
  /** The same list, under the name that filters know. */
  types: MeetingProperty[];
  varieties: MeetingVariety[];
  industries: CatalogOption[];
  statuses: readonly CatalogOption[];
}

const STATUSES = [
  { key: 'bookable', label: '预约路演' },
  { key: 'live', label: '正在直播' },
  { key: 'replay', label: '精彩回放' },
  { key: 'file', label: '网络资源' },
];

function industriesOf(varieties: MeetingVariety[]): CatalogOption[] {
  const stocks = varieties.find(({ label }) => /股票|stock/i.test(label));
  const byKey = new Map<string, CatalogOption>();
  for (const category of stocks?.categories ?? []) {
    if (!byKey.has(category.key)) byKey.set(category.key, category);
  }
  const industries = [...byKey.values()];
  // The Chinese service lists them from the end.
  return industries[0]?.label === '其他' ? industries.reverse() : industries;
}

export function normalizeMeetingCatalog(
  reply: unknown,
  { locale = 'zh-CN' }: { locale?: string } = {},
): MeetingCatalog {
  const data = recordOf(reply);
  const option = (value: unknown, keys: string[], names: string[]): CatalogOption => {
    const row = recordOf(value);
    const english = names.map((name) => `${name}En`);
    return {
      key: asText(presentOf(...keys.map((key) => row[key]))),
      label: localizedText([row], names, english, locale) || '未命名',
    };
  };
  const properties = listOf(data.propertyList).map((row) => ({
    ...option(row, ['propertyId', 'id'], ['name', 'propertyName']),
    sortLabel: localizedText([row], ['name', 'propertyName'], ['nameEn', 'propertyNameEn'], 'zh-CN'),
  }));
  const varieties = listOf(data.varietyList ?? data.list).map((row) => {
    const { newCategoryList, categories, categoryList } = recordOf(row);
    return {
      ...option(row, ['varietyId', 'id'], ['name', 'varietyName']),
      categories: listOf(newCategoryList ?? categories ?? categoryList).map((category) =>
        option(category, ['newCategoryId', 'categoryId', 'id'], ['name', 'categoryName']),
      ),
    };
  });
  return {
    properties,
    types: properties,
    varieties,
    industries: industriesOf(varieties),
    statuses: STATUSES,
  };
}
