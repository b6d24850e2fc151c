import type { ReactNode } from 'react';
import './tags.css';

/** Marks what was searched for in the name or description of a skill. */
export function highlightSkills(text = '', query = ''): ReactNode[] {
  if (!text || !query) return [text];
  const literal = query.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return text.split(new RegExp(`(${literal})`, 'gi')).map((piece, position) =>
    // Every second piece is a match.
    position % 2 ? (
      <span key={`${piece}-${position}`} className="orvex-skill-highlight">
        {piece}
      </span>
    ) : (
      piece
    ),
  );
}
