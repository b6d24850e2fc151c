import { useState } from 'react';
import { keepTyped, readTyped } from './typedTexts';

/** As `useState` for a longer text: one step back by mistake doesn't cost it, nor does a page that the phone closes. */
export function useTypedText(field: string, initial = ''): [text: string, write: (next: string) => void] {
  const [text, setText] = useState(() => readTyped(field) || initial);
  return [
    text,
    (next) => {
      setText(next);
      keepTyped(field, next);
    },
  ];
}
