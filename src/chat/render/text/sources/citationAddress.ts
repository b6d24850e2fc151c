import { GROUP_MARKERS } from '~/app/base/conversation/chatConstants';

/** One passage of a source that an answer cites. */
export interface CitedPassage {
  /** Number of the source, counted from 1. */
  index: number;
  start: number;
  end: number;
  /** "Kesh" for a table, "NEWS" for any other source. */
  type: string;
}

/** A marker covers the passages of one citation or several, each a group. Answer text carries it as a link. */
export function citationAddress(groups: CitedPassage[][]): string {
  const items = groups.map((group) =>
    group.map(({ index, start, end, type }) => [index, start, end, type].join('&')).join(GROUP_MARKERS.ITEM),
  );
  return `localhosturl?${items.join(GROUP_MARKERS.GROUP)}`;
}

/** The groups of a marker that cite tables, or those that cite anything else. */
export function citedPassages(address: string, kind: 'kesh' | 'news'): CitedPassage[][] {
  const [, query = ''] = address.split('?');
  return query
    .split(GROUP_MARKERS.GROUP)
    .filter((group) => group.toLowerCase().includes(kind))
    .map((group) =>
      group.split(GROUP_MARKERS.ITEM).map((item) => {
        const [index, start, end, type] = item.split('&');
        return { index: Number(index), start: Number(start), end: Number(end), type };
      }),
    );
}
