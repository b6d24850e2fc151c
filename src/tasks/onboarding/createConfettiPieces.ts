import type { CSSProperties } from 'react';

const COLORS = ['#0596b3', '#179b4a', '#f06f13', '#e22c2f', '#7a5af8', '#0e7490'];
const PIECES = 24;

interface ConfettiPiece {
  id: number;
  isRound: boolean;
  style: CSSProperties;
}

/** Strips, bars and dots that fall once, each in its own way. */
export function createConfettiPieces(): ConfettiPiece[] {
  const between = (low: number, high: number) => low + (high - low) * Math.random();
  return Array.from({ length: PIECES }, (_, id) => {
    const shape = id % 3;
    const variables = {
      '--confetti-drift': `${between(-60, 60)}px`,
      '--confetti-rotate': `${between(0, 180)}deg`,
      '--confetti-spin': `${between(180, 660)}deg`,
    };
    return {
      id,
      isRound: shape === 2,
      style: {
        ...variables,
        left: `${between(8, 92)}%`,
        width: shape === 2 ? 6 : between(5, 11),
        height: [between(8, 16), 4, 6][shape],
        background: COLORS[id % COLORS.length],
        animationDuration: `${between(1.3, 2)}s`,
        animationDelay: `${between(0, 0.25)}s`,
      },
    };
  });
}
