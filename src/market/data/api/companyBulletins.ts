import { type Fields, listOf, recordOf, textOf } from '~/app/base/records/read';
import { commandCode } from '../client/commandCode';
import { answeredResults, postMobileDocuments } from './cloudCommands';

export type BulletinTab = 'all' | 'periodic';

/** Which sections of announcements a tab shows; the blanks are the service's own. */
const SECTIONS: Record<BulletinTab, string> = {
  all: '(!section:6201200000 AND !section:6608000000)  AND (!section:6202000000 AND !section:6202010000)',
  periodic:
    '(!section:6201200000 AND !section:6608000000)  AND (section:5403000000 OR section:5402000000 OR section:5401000000 OR section:7602010000 OR section:7606010000)',
};

/** The code stands between parentheses in a search condition, where its own would end it. */
function searchCode(code: string): string {
  const safe = commandCode(code);
  return /[()]/.test(safe) ? '' : safe;
}

export async function loadCompanyBulletins(
  code: string,
  tab: BulletinTab = 'all',
  signal?: AbortSignal,
): Promise<unknown> {
  const zoltCode = searchCode(code);
  if (!zoltCode) return { docs: [] };
  const Parameters = {
    CommandID: 'Ocean:GetList2',
    Mediatype: '03',
    PageNo: 1,
    PageSize: 30,
    Returnfields:
      'affichetype,att,attechmentname,attechmentname-en,attechmenturl,channel,date,id,rpgendatetime,sectercode,sectiontype,sitename,snap,title,title-cn,zoltcode',
    DateParam: '',
    ParamV2: `needtotalnum:true AND (zoltcode:${zoltCode}) AND ${SECTIONS[tab] ?? SECTIONS.all}`,
  };
  return postMobileDocuments('Kv9.CompanyBulletin', [{ Name: 'OceanCommon', Parameters }], { signal });
}

export interface BulletinItem {
  id: string;
  title: string;
  publishedAt: string;
  /** "MM-DD". */
  displayDate: string;
  attachments: { url: string; name: string }[];
}

const bulletinField = (document: Fields, name: string): string => {
  const value = document[name];
  return textOf(Array.isArray(value) ? value[0] : value);
};

const valuesOf = (value: unknown): string[] => (Array.isArray(value) ? value : [value]).map(textOf);

const monthDayOf = (date: string) => {
  const [, month, day] = /^\d{4}[-/]?(\d{2})[-/]?(\d{2})/.exec(date) ?? [];
  return month ? `${month}-${day}` : date;
};

function toBulletin(document: Fields): BulletinItem {
  const publishedAt = bulletinField(document, 'rpgendatetime') || bulletinField(document, 'date');
  const names = valuesOf(document.attechmentname);
  return {
    id: bulletinField(document, 'id'),
    title: bulletinField(document, 'title-cn') || bulletinField(document, 'title'),
    publishedAt,
    displayDate: monthDayOf(publishedAt),
    attachments: valuesOf(document.attechmenturl)
      .filter(Boolean)
      .map((url, index) => ({ url, name: names[index] ?? '' })),
  };
}

/** The three newest announcements of a company. */
export async function loadLatestBulletins(
  code: string,
  tab: BulletinTab = 'all',
  signal?: AbortSignal,
): Promise<{ code: '0'; data: { items: BulletinItem[] } }> {
  const [result] = answeredResults(await loadCompanyBulletins(code, tab, signal));
  const { docs } = recordOf(recordOf(recordOf(result?.Value).response).result);
  const items = listOf(docs).slice(0, 3).map(recordOf).map(toBulletin);
  return { code: '0', data: { items: items.filter(({ id, title }) => id && title) } };
}
