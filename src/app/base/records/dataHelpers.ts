import { v7 } from 'uuid';
import { translate } from '~/i18n/translate';
import { parseUrl } from '../links/parseUrl';
import { AI_BRAND_HOST } from '../settings';
import { type Fields, recordOf, textOf } from './read';

/** Ids sort by the time they were made; a stored conversation is taken up again only under an id of this form. */
export const newId = (): string => v7();

/** `ThinkingRandom` and 5 give the keys `ThinkingRandom1` to `ThinkingRandom5`. */
export const numberedKeys = (prefix: string, count: number): string[] =>
  Array.from({ length: count }, (_, index) => `${prefix}${index + 1}`);

const SIZE_UNITS = ['B', 'KB', 'MB', 'GB', 'TB'];

/** From 1000 on the next unit is taken, so that no more than three digits stand before the point. */
export function formatFileSize(size: unknown): string | 0 {
  if (typeof size !== 'number' || !(size > 0)) return 0;
  let [rest, unit] = [size, 0];
  while (rest >= 1000 && unit < SIZE_UNITS.length - 1) {
    rest /= 1024;
    unit += 1;
  }
  return `${rest.toFixed(2)} ${SIZE_UNITS[unit]}`;
}

const RESOURCE_ADDRESS = new RegExp(`^https?://${AI_BRAND_HOST.replace(/\./g, '\\.')}/resource/`, 'i');

/** Public resources of the brand's site are fetched through the page's own origin, which may read them. */
export const rewritePelmoResourceUrl = (address = ''): string =>
  address.replace(RESOURCE_ADDRESS, '/pelmo-resource/');

function decodeOr(text: string, otherwise: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return otherwise;
  }
}

/** A name from an address is outside text: only what follows the last slash can be a file's name. */
const withoutFolders = (name: string) =>
  name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);

/** The name that an address gives its file, in a parameter or as the last part of its path. */
export function fileNameFromUrl(address = '', fallback = ''): string {
  const defaultName = fallback || translate('Table');
  if (!address) return defaultName;
  const url = parseUrl(address, 'https://files.invalid/');
  if (!url) return withoutFolders(address.split('?', 1)[0]) || defaultName;
  const given = ['fileName', 'filename', 'name'].map((name) => url.searchParams.get(name)).find(Boolean);
  // Some services encode the parameter twice.
  if (given) return withoutFolders(decodeOr(given, given)) || defaultName;
  const segment = withoutFolders(url.pathname);
  return withoutFolders(decodeOr(segment, segment)) || defaultName;
}

export const confirmEndWith = (text: string, tail: string): boolean => text.endsWith(tail);

/** A copy in which what is absent is an empty text. */
export const dealParmas = (params: Fields): Fields =>
  Object.fromEntries(Object.entries(params).map(([name, value]) => [name, value ?? '']));

const SEARCH_CATEGORIES: Record<string, string | undefined> = {
  '-3': '金融',
  '-5': '资讯',
  '-4': '宏观',
  '7,51': '企业',
  '39,49': '人物',
  '-6': '功能',
  '8': '股票',
  '9,10': '固定收益',
  '11,12': '基金',
  '13': '外汇',
  '14': '指数',
  '17,18,19': '期货',
  '15,16': '期权与衍生品',
  '20': '理财产品',
  '6': '保险产品',
  '1,2,5': '新闻',
  '53': '法律法规',
  '3': '公告',
  '4': '研究报告',
  '34': '中国宏观数据库',
  '35': '全球宏观数据库',
  '36': '行业经济数据库',
  '45': '地区宏观数据库',
  '44': '三方数据',
  '33,37': '功能应用',
  '22,23,24,25,26,27,28,30,31,32': '指标体系',
  '21': '系统板块',
  '55': '医药库',
  '81': '医药库',
  '52': 'Zolt大学',
  '58': 'ZoltTresk会议',
  '42': '大宗商品数据库',
  '87': '投研智库',
};

/** What the terminal's search calls a category, or several together. */
export const getTreeName = (code: string): string => SEARCH_CATEGORIES[code] ?? '全部';

interface TextLink {
  newText: string;
  newHref: string;
}

/** Only the terminal on a desktop has pages for the things that a text names. */
const NO_PAGE = '#';

/** Takes a text with names in brackets apart: "[a]上涨" with `a` among the entities. */
export function getNewHref(
  text: string,
  entities?: Fields | null,
  _defaultCode?: string,
  _treeType?: string,
): TextLink[] | '' {
  if (!text) return '';
  const known = new Map(Object.entries(recordOf(entities)));
  if (!known.size) return [{ newText: text, newHref: NO_PAGE }];
  return text.split(/[[\]]/).flatMap((token) => {
    const isWords = /[\u4e00-\u9fff。，]/.test(token);
    const newText = known.has(token) ? textOf(recordOf(known.get(token)).text) : isWords && token;
    return newText ? [{ newText, newHref: NO_PAGE }] : [];
  });
}
