import dayjs from 'dayjs';
import { type Fields, listOf, recordOf, textOf } from '~/app/base/records/read';
import { requestOther } from '~/app/net/requestLayer';
import { documentIdOf, documentTypeOf } from '~/market/data/api/documentRecord';
import { toUtcYmd } from '~/market/data/api/reportValues';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellValueText, normalizeCode } from '~/market/data/quotes/quoteCells';
import type { SectionItem } from '~/market/cards/frame/SectionProps';

export type FeedKind = 'news' | 'muti-infos' | 'big-event' | 'na' | 'report';

/** One document of a security, whatever its service calls its members. */
export interface SecurityFeedItem extends SectionItem {
  id: string;
  documentId: string;
  title: string;
  summary: string;
  content: string;
  source: string;
  publishTime: string;
  zoltCode: string;
}

const words = (text: string) => text.split(' ');

const TITLES = words(
  'TITLE SUBJECTNAME NEWS_TITLE EVENTTITLE REPORTTITLE EVENTTYPE DESCRIPTION NAME SUBJECT',
);
const SUMMARIES = words('ABSTRACT SUMMARY CONTENT DIGEST INTRO DESCRIPTION');
const CONTENTS = words('CONTENT DOCUMENTCONTENT BODY TEXT ABSTRACT SUMMARY DIGEST');
const CODES = words('ZOLTCODE ZOLT_CODE CODE SECURITYCODE S_INFO_ZOLTCODE');
const IDS = words('ID NEWSID EVENTID REPORTID GUID');
const SOURCES = words('SOURCE MEDIANAME ORGNAME INSTITUTION AUTHOR');
const TIMES = words('DATE PUBLISHDATE PUBDATE TIME SHOWTIME TRADINGDATE');
const FIRST_SOURCES: Partial<Record<FeedKind, string[]>> = {
  news: ['SITENAME'],
  'big-event': ['EVENTTYPE', 'TITLE'],
  report: ['BROKER'],
};

function toFeedItem(row: Fields, kind: FeedKind, index: number): SecurityFeedItem {
  const text = (names: string[]) =>
    names.map((name) => cellValueText(row[name] ?? row[name.toLowerCase()])).find(Boolean) ?? '';
  const publishTime = text(kind === 'big-event' ? ['OCCURED_DATE', 'OCCUREDDATE', ...TIMES] : TIMES);
  const zoltCode = text(CODES).toUpperCase();
  return {
    id: text(IDS) || `${kind}-${zoltCode || 'unknown'}-${publishTime || index}`,
    documentId: documentIdOf(row),
    documentType: documentTypeOf(kind, row),
    title: text(TITLES) || '--',
    summary: text(SUMMARIES),
    content: text(CONTENTS),
    source: text([...(FIRST_SOURCES[kind] ?? []), ...SOURCES]),
    publishTime,
    zoltCode,
  };
}

interface CoordQuery {
  /** Which of the rows. */
  rows: string;
  object: string;
  parameter: Fields;
  order?: string;
  service?: string;
}

/** A statement that another service answers through the gateway. */
export function buildCoordQuery({
  rows,
  object,
  parameter,
  order,
  service = 'News.Kv5',
}: CoordQuery): string {
  const payload = JSON.stringify({
    InstanceID: '1426',
    Version: '1.0.0',
    TerminalType: 'S18',
    Operation: 'Query',
    Object: object,
    Parameter: parameter,
  });
  const sorted = order ? ` ORDER BY ${order}` : '';
  return `SELECT ${rows} * FROMCOORD (${quoteLiteral(payload)})${sorted} OPTION(SVC_NAME = '${service}') LATENCY(500 MS)`;
}

const dayFromNow = (days: number) => dayjs().add(days, 'day').format('YYYYMMDD');

const queries: Record<FeedKind, (ZoltCode: string) => CoordQuery> = {
  news: (ZoltCode) => ({ rows: 'ROW -20 TO -1', object: 'News', parameter: { ZoltCode }, order: 'date ASC' }),
  'muti-infos': (ZoltCode) => ({ rows: 'ROW 1 TO 4', object: 'MutiInfos', parameter: { ZoltCode } }),
  'big-event': (ZoltCode) => ({
    rows: 'ROW -1 TO -48',
    object: 'BigEvent',
    parameter: { StartDate: dayFromNow(-365), EndDate: dayFromNow(365), ZoltCode },
    service: 'NEWS.Kv5',
  }),
  na: (ZoltCode) => ({ rows: 'ROW -30 TO -1', object: 'NA', parameter: { ZoltCode } }),
  report: (ZoltCode) => ({ rows: 'ROW -1 TO -48', object: 'Report', parameter: { Type: '0', ZoltCode } }),
};

const itemsOf = async (query: CoordQuery, kind: FeedKind) =>
  (await queryRows(buildCoordQuery(query))).map((row, index) => toFeedItem(row, kind, index));

/** The documents of one kind about a security, as the service orders them. */
export const loadSecurityFeed = (zoltCode: string, kind: FeedKind): Promise<SecurityFeedItem[]> =>
  itemsOf(queries[kind](normalizeCode(zoltCode)), kind);

/** To be compared; 0 for what is no date. */
function dayKey(time: string): number {
  const [, year, month, day] = /^(\d{4})\D?(\d{2})\D?(\d{2})/.exec(time) ?? [];
  const number = Number(time);
  const isInstant = /^\d{10}(\d{3})?$/.test(time);
  if (isInstant) {
    return Number(toUtcYmd(number * (time.length === 10 ? 1000 : 1)));
  }
  return year ? Number(year + month + day) : 0;
}

/** The three latest announcements, newest first. */
export async function loadLatestAnnouncements(zoltCode: string): Promise<SecurityFeedItem[]> {
  const code = normalizeCode(zoltCode);
  if (!code) return [];
  const items = await itemsOf({ ...queries.na(code), rows: 'ROW -3 TO -1' }, 'na');
  return items.sort((one, other) => dayKey(other.publishTime) - dayKey(one.publishTime));
}

const ENOUGH = 3;
const DAYS_BACK = 7;

async function aiNewsOfDay(day: string, zoltCode: string, zoltName: string): Promise<SecurityFeedItem[]> {
  const reply = await requestOther({
    url: '/orvex/ainews/v2/resource/list',
    method: 'POST',
    params: {
      startDate: `${day}T00:00:00Z`,
      endDate: `${day}T23:59:59Z`,
      type: 'news,na,qelm',
      zoltName,
      zoltCode,
    },
    includeErrorBody: true,
    retryOnSessionError: true,
  });
  const { aigcIndex, aiResultList } = recordOf(recordOf(reply).response);
  return listOf(aiResultList).map((entry, index) => {
    const item = recordOf(entry);
    const id = textOf(recordOf(aigcIndex)[textOf(listOf(item.tagIndex)[0])]) || textOf(item.id);
    const row = { ...item, id, ZOLTCODE: zoltCode, DATE: `${day} ${textOf(item.time)}`.trim() };
    return toFeedItem(row, 'news', index);
  });
}

/** News about futures and spot prices, day by day backwards until there are three. */
export async function loadAiNews(zoltCode: string, name: string): Promise<SecurityFeedItem[]> {
  const items: SecurityFeedItem[] = [];
  for (let back = 0; back < DAYS_BACK && items.length < ENOUGH; back += 1) {
    const day = dayjs().subtract(back, 'day').format('YYYY-MM-DD');
    items.push(...(await aiNewsOfDay(day, normalizeCode(zoltCode), name)));
  }
  return items.slice(0, ENOUGH);
}
