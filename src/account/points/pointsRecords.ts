import { type Fields, isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { listPointsComponents, listPointsRecords } from '../service/commerceApi';
import { getPointsCache, pointsCacheKey, setPointsCache } from './pointsPageCache';

export interface PointsRecord {
  id: string;
  /** CONSUME, PURCHASE … */
  type: string;
  title: string;
  points: number;
  time: string;
}

/** One kind of points that the reader has. */
export interface PointsComponent {
  type: string;
  balance: number;
  total: number;
  /** "" for what never expires. */
  expireTime: string;
}

const PAGE_SIZE = 20;

const rowsOf = (reply: unknown) => {
  const { records, list, data } = recordOf(reply);
  return listOf(Array.isArray(reply) ? reply : (records ?? list ?? data)).filter(isRecord);
};

function readRecord(row: Fields): PointsRecord {
  const type = textOf(row.type);
  const points = numberOf(row.points ?? row.amount) ?? 0;
  const time = textOf(row.createTime ?? row.createdAt);
  return {
    // Not all have one.
    id: textOf(row.id) || `${time} ${type} ${points}`,
    type,
    title: textOf(row.title ?? row.description ?? row.remark),
    points,
    time,
  };
}

async function loadRecords(type: string, number: number) {
  const reply = await listPointsRecords({ pageNum: number, pageSize: PAGE_SIZE, ...(type && { type }) });
  const rows = rowsOf(reply);
  const pages = numberOf(recordOf(reply).totalPage ?? recordOf(reply).pages) ?? 0;
  const hasMore = pages > 0 ? number < pages : rows.length >= PAGE_SIZE;
  return {
    items: rows.map(readRecord),
    next: hasMore ? number + 1 : undefined,
  };
}

/** The first page serves for some minutes; `type` is "" for all. */
export async function loadRecordsPage(type: string, number = 1): ReturnType<typeof loadRecords> {
  if (number > 1) return loadRecords(type, number);
  const key = pointsCacheKey(`records ${type}`);
  const known = getPointsCache(key)?.records as PointsRecord[] | undefined;
  if (known) return { items: known, next: known.length >= PAGE_SIZE ? 2 : undefined };
  const page = await loadRecords(type, number);
  setPointsCache(key, { records: page.items });
  return page;
}

export async function loadComponents(): Promise<PointsComponent[]> {
  const key = pointsCacheKey('components');
  const known = getPointsCache(key)?.components as PointsComponent[] | undefined;
  if (known) return known;
  const components = rowsOf(await listPointsComponents()).map((row) => ({
    type: textOf(row.type),
    balance: numberOf(row.balance) ?? 0,
    total: numberOf(row.total) ?? 0,
    expireTime: textOf(row.expireTime),
  }));
  setPointsCache(key, { components });
  return components;
}
