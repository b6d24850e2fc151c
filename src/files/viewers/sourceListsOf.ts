import type { UINode, UIState } from '~/chat/engine/protocol/UIState';

const LISTS = ['refList', 'dataList', 'suggestList'] as const;

/** The part of an answer that names its sources: all that a document or a cited table needs of it. */
export function sourceListsOf(state: UIState | undefined): { children: UINode[] } {
  const links = state?.children?.find(({ componentName }) => componentName === 'A2A.AnswerLinks');
  if (!links) return { children: [] };
  const { id, componentName, properties = {} } = links;
  const lists = LISTS.filter((name) => name in properties).map((name) => [name, properties[name]]);
  return { children: [{ id, componentName, properties: Object.fromEntries(lists) }] };
}
