import { callService } from '~/app/net/callService';
import { findMarketType, type SecurityCategory } from './marketTypes';

export interface SecuritySearchHit {
  code: string;
  name: string;
  /** The kind as the reader sees it, such as "沪A" or "HK". */
  securityType: string;
  securityCategory: SecurityCategory;
}

interface SearchOptions {
  keyword: string;
  /** 101 Chinese, 102 English. */
  lang?: 101 | 102;
  signal?: AbortSignal;
}

export const searchSecurities = ({ keyword, lang = 101, signal }: SearchOptions): Promise<unknown> =>
  callService({
    url: '/api/assets/stock-search/alertWeb/keySpirit/SF',
    params: { key: keyword, lang },
    signal,
    read: (_data, reply) => reply,
  });

/** The service's systems spell the members in several ways. */
function firstText(record: Record<string, unknown>, names: string[]): string {
  for (const name of names) {
    const text = String(record[name] ?? '').trim();
    if (text) return text;
  }
  return '';
}

/** Elements without a code or a name are dropped. */
export function normalizeSearchResults(reply: unknown, isEnglish = false): SecuritySearchHit[] {
  const data: unknown = Array.isArray(reply) ? reply : Object(reply).data;
  if (!Array.isArray(data)) return [];
  return data.flatMap((element: unknown) => {
    const record = Object(element) as Record<string, unknown>;
    const code = firstText(record, ['zoltCode', 'ZoltCode', 'zoltcode', 'code']);
    const name = firstText(record, ['name', 'Name', 'secName', 'zoltName']);
    if (!code || !name) return [];
    const { label, category } = findMarketType(
      record.marketType ?? record.MarketType ?? record.markettype,
      code,
      isEnglish,
    );
    const securityType = label || firstText(record, ['marketName', 'MarketName', 'securityType']);
    return [{ code, name, securityType, securityCategory: category }];
  });
}
