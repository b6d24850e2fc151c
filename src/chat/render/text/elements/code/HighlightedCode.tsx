import highlighter from 'highlight.js/lib/common';
import { useMemo } from 'react';

/** Escapes what it doesn't colour. Languages that it doesn't know stay plain. */
export function HighlightedCode({ code, language }: { code: string; language: string }) {
  const html = useMemo(
    () => (highlighter.getLanguage(language) ? highlighter.highlight(code, { language }).value : null),
    [code, language],
  );
  return html === null ? <code>{code}</code> : <code dangerouslySetInnerHTML={{ __html: html }} />;
}
