import { CITATION_PATTERN, CITED_NUMBER_PATTERN } from '~/app/base/conversation/answerPatterns';
import { ReferenceSourceType } from '~/chat/engine/conversation/conversationConstants';
import { isReportAllowed, type ReferenceItem } from './ReferenceItem';

/** Kind of a source that is a table, computed for the answer. */
export const TABLE_SOURCE_TYPE = 'Kesh';

/** Where a citation of a document leads. */
export interface DocumentLink {
  jumpFun: 'newsJump';
  url: ReferenceItem;
}

/** The lists of sources that come with an answer: `refList` in newer ones, the two others in older ones. */
export interface AnswerSources {
  refList?: ReferenceItem[];
  suggestList?: ReferenceItem[];
  dataList?: unknown;
}

const { QELM, ANN, NEWS, YQ, DEEPDATA, WWW } = ReferenceSourceType;
const OPEN_TYPES: readonly unknown[] = [ANN, NEWS, YQ, DEEPDATA];

const isOpenDocument = ({ type, text }: ReferenceItem) => !!text && OPEN_TYPES.includes(type);
const hasPermissionFlag = (source: ReferenceItem) => 'vovPermissionFlag' in source;

function isUsable(source: ReferenceItem): boolean {
  if (source.type !== QELM) return isOpenDocument(source);
  return !hasPermissionFlag(source) || (isReportAllowed(source) && !!source.text);
}

/** What the agent sends is not always what it promised: a source that can't be read costs the list, not the answer. */
function listOr<T>(fallback: T[], list: () => T[]): T[] {
  try {
    return list();
  } catch (error) {
    console.warn('[citations] unreadable sources:', error);
    return fallback;
  }
}

const filterCitationSources = (sources: ReferenceItem[] = []): ReferenceItem[] =>
  listOr([], () => sources.filter(isUsable));

/** A link per source, in order; null where the reader may not open it. */
export const citationJumpTargets = (sources: ReferenceItem[] = []): (DocumentLink | null)[] =>
  listOr([], () =>
    sources.map((source) => {
      const isReport = source.type === QELM && hasPermissionFlag(source) && isReportAllowed(source);
      return isReport || isOpenDocument(source) ? { jumpFun: 'newsJump', url: source } : null;
    }),
  );

/** The host's own pages: !PAGE(Kv9,600000.SH) */
const HOST_PAGE = /^!PAGE\((\w+),([^()]*)\)$/;

function normalized(source: ReferenceItem): ReferenceItem {
  if (source?.type !== WWW) return source;
  const { url } = source;
  if (!String(url ?? '').startsWith('!PAGE')) return { ...source, type: YQ, chunk: { url } };
  const [, type, code] = HOST_PAGE.exec(String(url)) ?? [];
  return type === 'Kv9' ? { ...source, type: DEEPDATA, chunk: { code, type } } : source;
}

/** Turns web pages into the kinds that the source lists know. */
export function normalizeCitationSources(sources: ReferenceItem[]): ReferenceItem[];
export function normalizeCitationSources(sources: ReferenceItem[] | undefined): ReferenceItem[] | undefined;
export function normalizeCitationSources(sources?: ReferenceItem[]) {
  return sources && listOr(sources, () => sources.map(normalized));
}

export const asList = (value: unknown): unknown[] =>
  Array.isArray(value) ? value : value === undefined || value === null ? [] : [value];

/** For each possible citation, from 1 on, whether its source may be shown. */
function citable({ refList, suggestList = [], dataList }: AnswerSources): boolean[] {
  if (refList) return refList.map((source) => source.type === TABLE_SOURCE_TYPE || isUsable(source));
  const usable = new Set(filterCitationSources(suggestList).map(({ docId }) => docId));
  return [...asList(dataList).map(Boolean), ...suggestList.map(({ docId }) => usable.has(docId))];
}

/** The numbers, counted from 1, that a text cites and whose source may be shown; ascending. */
export function citedSourceIndexes({
  showText = '',
  ...sources
}: AnswerSources & { showText?: string }): number[] {
  return listOr([], () => {
    const cited = new Set<number>();
    for (const [run] of showText.matchAll(CITATION_PATTERN)) {
      for (const [item] of run.matchAll(CITED_NUMBER_PATTERN)) cited.add(parseInt(item, 10));
    }
    const isCitable = citable(sources);
    return [...cited].filter((number) => isCitable[number - 1]).sort((a, b) => a - b);
  });
}
