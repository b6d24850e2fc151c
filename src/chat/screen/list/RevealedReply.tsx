import { useEffect, useState } from 'react';
import './ChatListItem.css';

const CHARACTERS_PER_SECOND = 30;
const STEP_MS = 60;

const shownLength = (startedAt: number) =>
  Math.max(0, Math.floor(((Date.now() - startedAt) / 1000) * CHARACTERS_PER_SECOND));

/** A reply that the page gives itself, shown as if it were being written. */
export function RevealedReply({ text, startedAt = 0 }: { text: string; startedAt?: number }) {
  const characters = Array.from(text);
  const [length, setLength] = useState(() => shownLength(startedAt));
  const isWhole = length >= characters.length;
  useEffect(() => {
    if (isWhole) return undefined;
    const timer = setInterval(() => setLength(shownLength(startedAt)), STEP_MS);
    return () => clearInterval(timer);
  }, [startedAt, isWhole]);
  return <p className="item-answer-reply">{characters.slice(0, length).join('')}</p>;
}
