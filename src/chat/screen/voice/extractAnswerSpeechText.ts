import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { ComparableText, nodeText } from '~/chat/render/tree/nodeText';
import { markdownToSpeechText } from './markdownToSpeechText';

/** All texts of an answer in their order, those of its agents too; the first one with an id counts. */
function textsOf(state: UIState): UINode[] {
  const seen = new Set<string>();
  const visit = (nodes: UINode[] = []): UINode[] =>
    [...nodes]
      .sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0))
      .flatMap((node) => {
        const isText = node.componentName === 'A2A.Markdown' && !seen.has(node.id);
        if (isText && node.id) seen.add(node.id);
        return [...(isText ? [node] : []), ...visit(node.children)];
      });
  return visit(state.children);
}

/** An answer as it is read aloud: its final texts where there are any, and each text once, in its longest version. */
export function extractAnswerSpeechText(state: UIState): string {
  const texts = textsOf(state);
  const finals = texts.filter(({ properties }) => properties?.type === 'final');
  const kept: { text: ComparableText; speech: string }[] = [];
  for (const node of finals.length ? finals : texts) {
    const speech = markdownToSpeechText(nodeText(node));
    if (!speech) continue;
    const text = new ComparableText(node);
    const known = kept.find((one) => text.comparedTo(one.text) !== 'unrelated');
    if (!known) kept.push({ text, speech });
    else if (text.comparedTo(known.text) === 'longer') Object.assign(known, { text, speech });
  }
  return [...new Set(kept.map(({ speech }) => speech))].join('\n');
}
