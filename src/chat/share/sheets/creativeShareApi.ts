import { isRecord, numberOf, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import { getFromLink, linkIdOf } from '~/chat/partners/linkService';
import { getAppLanguage } from '~/i18n/appLanguage';

/** The pages that advisors send to clients, and what became of them. */
const MARKET = '/creative-market';

/** This service means success by the number 0 alone. */
const ask = (path: string, params?: object): Promise<unknown> =>
  getFromLink(
    MARKET + path,
    (data, reply) => {
      if (recordOf(reply).code !== 0) throw new Error('Share request failed');
      return data;
    },
    params,
  );

const languageParam = () => (getAppLanguage().toLowerCase().startsWith('en') ? 'en' : 'zh');

export interface MyShareItem {
  /** Of the page; one page can be shared many times. */
  id: string;
  shareId: string;
  name: string;
  sharedAt: string;
}

/** Without the id of its share a page can't be followed any further. */
class MissingShareId extends Error {
  readonly code = 'SHARE_CONTRACT_MISSING';
}

function readItem(row: Record<string, unknown>): MyShareItem {
  const item = {
    id: linkIdOf(row.creativeId),
    shareId: linkIdOf(row.creativeShareId),
    name: textOf(row.creativeName),
    sharedAt: textOf(row.lastSharedAt || row.sharedAt || row.shareTime),
  };
  if (!item.id || !item.shareId) throw new MissingShareId('Missing creativeShareId');
  return item;
}

export async function listMyShares({ page = 1, pageSize = 20 } = {}) {
  const query = { onlyMyShare: true, current: page, pageSize, language: languageParam() };
  const { data, pages, total } = recordOf(await ask('/creatives', query));
  if (!Array.isArray(data)) throw new Error('Invalid share list');
  const items = recordsOf(data as Record<string, unknown>[]).map(readItem);
  const [pageCount, count] = [numberOf(pages), numberOf(total)];
  let hasMore = items.length === pageSize;
  if (pageCount !== undefined) hasMore = page < pageCount;
  else if (count !== undefined) hasMore = page * pageSize < count;
  return { items, hasMore };
}

/** How often a share was looked at and by how many, by the names of the service. */
export type ShareStatistics = Record<string, unknown>;

export async function getShareStatistics(shareId: string): Promise<ShareStatistics> {
  if (!shareId) throw new Error('Missing share ID');
  const statistics = await ask(`/shares/${encodeURIComponent(shareId)}/statistics`);
  if (!isRecord(statistics)) throw new Error('Invalid share statistics');
  return statistics;
}

export interface ShareDetail {
  creativeName?: string;
  creativeDescription?: string;
}

/** Null for what is no share. */
export async function getShareDetail(shareId: unknown): Promise<ShareDetail | null> {
  const id = linkIdOf(shareId);
  if (!/^[1-9]\d*$/.test(id)) return null;
  const detail = await ask(`/shares/${id}`, { language: languageParam() });
  return isRecord(detail) ? detail : null;
}
