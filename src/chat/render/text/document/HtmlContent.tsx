import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { EnhancedText } from '../EnhancedText';

interface HtmlContentProps {
  text?: string | string[];
  _questionInfo?: QuestionInfo;
}

/** A piece of agent text by itself: it has no sources, and charts in it stay undrawn. */
export function HtmlContent({ text = '', _questionInfo }: HtmlContentProps) {
  const joined = Array.isArray(text) ? text.join('') : text;
  if (!joined) return null;
  // Its files lie in the project of the question's own conversation.
  return <EnhancedText text={joined} itemContextId={_questionInfo?.itemContextId} hasLineEnds />;
}
