import { recordOf } from '~/app/base/records/read';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { ComparableText } from './nodeText';

const isMarkdown = (node: UINode) => node.componentName === 'A2A.Markdown';
const isAgent = (node: UINode) => node.componentName === 'A2A.AgentUITreeState';
const isFinalText = (node: UINode) => isMarkdown(node) && node.properties?.type === 'final';

/** Of several nodes with one id the last counts. Those without an id are all meant. */
function inOrder(children: UINode[]): UINode[] {
  const sorted = children.filter(Boolean).sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0));
  const lastOf = new Map(sorted.map((node) => [node.id, node]));
  return sorted.filter((node) => !node.id || lastOf.get(node.id) === node);
}

/** Agents report a call again when it ends, sometimes under another node. */
function toolCallKey({ properties }: UINode): string {
  const { id, name, status, startTime, endTime, argsDisplay } = recordOf(properties);
  return id
    ? String(id)
    : [name, status, startTime, endTime, argsDisplay].map((part) => part ?? '').join('|');
}

/** The components of an answer in their order, each text and tool call once, in its longest version. */
export function answerItems(state: UIState): UINode[] {
  const items: UINode[] = [];
  const texts: { position: number; text: ComparableText }[] = [];
  const toolCalls = new Set<string>();

  /** True when the text stands in the list already, from now on in its longer version. */
  const isShown = (node: UINode, text: ComparableText): boolean => {
    for (const shown of texts) {
      const relation = text.comparedTo(shown.text);
      if (relation === 'unrelated') continue;
      if (relation === 'longer') {
        items[shown.position] = node;
        shown.text = text;
      }
      return true;
    }
    return false;
  };

  for (const node of inOrder(state.children ?? [])) {
    if (isMarkdown(node)) {
      const text = new ComparableText(node);
      if (!text.isEmpty) {
        if (isShown(node, text)) continue;
        texts.push({ position: items.length, text });
      }
    } else if (node.componentName === 'A2A.ToolCall') {
      const key = toolCallKey(node);
      if (toolCalls.has(key)) continue;
      toolCalls.add(key);
    }
    items.push(node);
  }
  return items;
}

/** One component, or agents that work side by side. */
export type AnswerEntry = { node: UINode; agents?: undefined } | { agents: UINode[]; node?: undefined };

/** Agents do without ids now and then. */
export const entryKey = ({ node, agents }: AnswerEntry, position: number): string =>
  (node ? node.id : agents[0].id && `swarm-${agents[0].id}`) || `#${position}`;

function grouped(items: UINode[]): AnswerEntry[] {
  const entries: AnswerEntry[] = [];
  for (const node of items) {
    const last = entries[entries.length - 1];
    if (!isAgent(node)) entries.push({ node });
    else if (last?.agents) last.agents.push(node);
    else entries.push({ agents: [node] });
  }
  return entries;
}

interface AnswerLayout {
  /** Thinking and steps that led to the final text; empty as long as there is none. */
  process: AnswerEntry[];
  answer: AnswerEntry[];
  agents: UINode[];
  /** Texts in which names are recognised: those that the reader takes as the answer. */
  answerTexts: Set<UINode>;
  lastFooterId?: string;
  isEmpty: boolean;
}

function answerTextsOf(items: UINode[]): Set<UINode> {
  const finals = items.filter(isFinalText);
  if (finals.length) return new Set(finals);
  return new Set(items.filter((node) => isMarkdown(node) && !node.properties?.type).slice(-1));
}

export function answerLayout(state: UIState): AnswerLayout {
  const items = answerItems(state);
  const end = Math.max(items.findIndex(isFinalText), 0);
  return {
    process: grouped(items.slice(0, end)),
    answer: grouped(items.slice(end)),
    agents: items.filter(isAgent),
    answerTexts: answerTextsOf(items),
    lastFooterId: items.filter((node) => node.componentName === 'A2A.Feedback').slice(-1)[0]?.id,
    isEmpty: items.length === 0,
  };
}
