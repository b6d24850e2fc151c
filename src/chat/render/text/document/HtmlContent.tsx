import { EnhancedText } from '../EnhancedText';

/** A piece of agent text by itself: it has no sources, and charts in it stay undrawn. */
export function HtmlContent({ text = '' }: { text?: string | string[] }) {
  const joined = Array.isArray(text) ? text.join('') : text;
  return joined ? <EnhancedText text={joined} hasLineEnds /> : null;
}
