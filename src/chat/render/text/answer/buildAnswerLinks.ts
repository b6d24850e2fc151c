import type { AnswerLink } from '../sources/AnswerLink';
import {
  asList,
  citationJumpTargets,
  normalizeCitationSources,
  TABLE_SOURCE_TYPE,
  type AnswerSources,
} from '../sources/citationSources';

interface AnswerLinks extends AnswerSources {
  /** Entry n - 1 is what citation n refers to. */
  result: AnswerLink[];
}

/** The numbered sources of an answer, from the lists of its node "A2A.AnswerLinks". */
export function buildAnswerLinks(sources: AnswerSources, questionIndexID: string | number = ''): AnswerLinks {
  const tableLink = (position: number, title?: string): AnswerLink => ({
    url: { url: `/keshTable?qaid=${questionIndexID}&arrayIndex=${position}`, title },
  });
  try {
    const { refList } = sources;
    if (refList) {
      const documents = citationJumpTargets(normalizeCitationSources(refList));
      const result = refList.map(({ type, text }, position) =>
        type === TABLE_SOURCE_TYPE ? tableLink(position, text) : documents[position],
      );
      return { result, refList };
    }
    const suggestList = normalizeCitationSources(sources.suggestList) ?? [];
    const dataList = asList(sources.dataList) as { tbQuestion?: string }[];
    const tables = dataList.map(({ tbQuestion }, position) => tableLink(position, tbQuestion));
    return { result: [...tables, ...citationJumpTargets(suggestList)], dataList, suggestList };
  } catch (error) {
    console.error('[MarkdownContent] unreadable sources:', error);
    return { result: [] };
  }
}
