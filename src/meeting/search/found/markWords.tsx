import type { ReactNode } from 'react';

/** The text with the first place at which the words stand in it marked. */
export function markWords(text: string, words: string): ReactNode {
  const start = words ? text.toLowerCase().indexOf(words.toLowerCase()) : -1;
  if (start < 0) return text;
  const end = start + words.length;
  return (
    <>
      {text.slice(0, start)}
      <mark>{text.slice(start, end)}</mark>
      {text.slice(end)}
    </>
  );
}
