import type { TaggedStock } from '../StockTag';
import type { TagRecord, TagSegment } from './TagSegment';
import { tagTextOf } from './tagTexts';

type NamedStock = Pick<TaggedStock, 'name' | 'code'>;

/** {股票：贵州茅台|600519.SH}; nothing for a security that has neither a name nor a code. */
export function stockTagText(stock: NamedStock): string {
  const [name, code] = [tagTextOf(stock.name), tagTextOf(stock.code)];
  const body = code ? `${name || code}|${code}` : name;
  return body && `{股票：${body}}`;
}

export const stockTagsText = (stocks: NamedStock[] = []): string => stocks.map(stockTagText).join('');

export function stockTagSegment(stock: TaggedStock): TagSegment | null {
  const [name, code] = [tagTextOf(stock.name), tagTextOf(stock.code)];
  const label = name || code;
  if (!label) return null;
  const { securityType = null, securityCategory = 'other' } = stock;
  return {
    type: 'tag',
    tag: {
      id: code || label,
      type: 'stock',
      label,
      payload: { code, name, securityType, securityCategory },
    },
  };
}

/** The security behind a tag, from its label where the record says nothing. */
export function stockFromTag({ payload, label }: Partial<TagRecord>) {
  const [name, code] = tagTextOf(label).split('|');
  return {
    code: tagTextOf(payload?.code || code),
    name: tagTextOf(payload?.name || name || label),
    securityType: payload?.securityType ?? null,
  };
}
