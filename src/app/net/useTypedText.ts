import { useEffect, useEffectEvent, useState } from 'react';
import { keepTyped, readTyped, watchLateTyped, watchTypedElsewhere } from './typedTexts';

/** As `useState` for a longer text: one step back by mistake doesn't cost it, nor does a page that the phone closes. */
export function useTypedText(field: string, initial = ''): [text: string, write: (next: string) => void] {
  const [text, setText] = useState(() => readTyped(field) || initial);
  const restore = useEffectEvent((kept: string) => {
    if (text === initial) setText(kept);
  });
  useEffect(() => watchLateTyped(field, (kept) => restore(kept)), [field]);
  const follow = useEffectEvent((next: string, former: string) => {
    // Sent there. Of what is typed elsewhere this page hears nothing: it goes on with its own.
    if (!next && text === former) setText(initial);
  });
  useEffect(() => watchTypedElsewhere(field, (next, former) => follow(next, former)), [field]);
  return [
    text,
    (next) => {
      setText(next);
      keepTyped(field, next);
    },
  ];
}
