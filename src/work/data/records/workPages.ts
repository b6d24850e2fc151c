import type { MessagePage } from './WorkRecords';

export const MESSAGE_PAGE_SIZE = 50;

export function hasMorePages({ has_more, hasMore, totalPages, items }: MessagePage, pageNo: number): boolean {
  return (
    has_more ??
    hasMore ??
    (totalPages === undefined ? items?.length === MESSAGE_PAGE_SIZE : pageNo < totalPages)
  );
}

/** Each value of the field once: at the place of its first item, as its last one. */
export const uniqueBy = <Item, Key extends keyof Item>(items: readonly Item[], field: Key): Item[] => [
  ...new Map(items.map((item) => [item[field], item])).values(),
];
