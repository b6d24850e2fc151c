import { useEffect, useEffectEvent, useState } from 'react';
import { keepTyped, readTyped, watchTyped } from './typedTexts';

/** As `useState` for a longer text: one step back by mistake doesn't cost it, nor does a page that the phone closes. */
export function useTypedText(field: string, initial = ''): [text: string, write: (next: string) => void] {
  const [text, setText] = useState(() => readTyped(field) || initial);
  const follow = useEffectEvent((former: string, next: string) => {
    if (text === (former || initial)) setText(next || initial);
  });
  useEffect(() => watchTyped(field, (former, next) => follow(former, next)), [field]);
  return [
    text,
    (next) => {
      setText(next);
      keepTyped(field, next);
    },
  ];
}
