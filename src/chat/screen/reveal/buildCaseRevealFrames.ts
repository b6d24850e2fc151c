import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { translate } from '~/i18n/translate';

export const CASE_REVEAL_TIMING = { childMs: 650, itemMs: 900, maxTotalMs: 12_000 } as const;

/** They close an answer: they appear together, after everything else. */
const TRAILING_COMPONENTS = ['A2A.AnswerLinks', 'A2A.Feedback', 'A2A.RecommendQuestions'];

const isTrailing = ({ componentName }: UINode) => TRAILING_COMPONENTS.includes(componentName ?? '');

export interface RevealFrame {
  /** The whole list as it is shown. */
  items: QAItem[];
  /** Milliseconds before it. */
  delay: number;
}

/** A finished answer without any part would look like a failure. */
const waiting = (): UINode => ({
  id: 'case-reveal',
  componentName: 'A2A.TextLoading',
  properties: { text: translate('Thinking2') },
});

/** What an answer holds at each step of its replay. */
function stepsOf(children: UINode[]): UINode[][] {
  const body = children.filter((node) => !isTrailing(node));
  if (body.length === 0) return [children];
  const growing = [[waiting()], ...body.map((_node, position) => body.slice(0, position + 1))];
  return body.length < children.length ? [...growing, [...body, ...children.filter(isTrailing)]] : growing;
}

/** A finished conversation, question by question and part by part. */
export const buildCaseRevealFrames = (items: QAItem[]): RevealFrame[] =>
  items.flatMap((item, position) => {
    const earlier = items.slice(0, position);
    const start = position === 0 ? 0 : CASE_REVEAL_TIMING.itemMs;
    return stepsOf(item.uiState?.children ?? []).map((children, step, all) => ({
      // The last step is the item itself, so that what is shown in the end is what was loaded.
      items: [
        ...earlier,
        step === all.length - 1 ? item : { ...item, uiState: { ...item.uiState, children } },
      ],
      delay: step === 0 ? start : CASE_REVEAL_TIMING.childMs,
    }));
  });
