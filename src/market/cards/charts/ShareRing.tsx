import { useHasLargeText } from '~/ui/useTextScale';
import './ShareRing.css';

export interface Share {
  name: string;
  /** 0 to 1. */
  share: number;
  /** Said in place of the share. */
  text?: string;
}

interface ShareRingProps {
  label: string;
  shares: readonly Share[];
  /** By place, and again from the first one. */
  palette: readonly string[];
}

/** So far around the ring is once: its radius is chosen for that. */
const AROUND = 100;
const RADIUS = AROUND / (2 * Math.PI);

/** What belongs to whom: a ring that begins at its top, and its parts by name. */
export function ShareRing({ label, shares, palette }: ShareRingProps) {
  const parts = shares.map(({ name, share, text }, place) => ({
    name,
    text: text ?? `${(Math.max(0, share) * AROUND).toFixed(2)}%`,
    size: Math.max(0, share) * AROUND,
    start: shares.slice(0, place).reduce((sum, before) => sum + Math.max(0, before.share) * AROUND, 0),
    color: palette[place % palette.length],
  }));
  return (
    <div className={`share-ring ${useHasLargeText() ? 'is-large' : ''}`}>
      <svg viewBox="0 0 40 40" role="img" aria-label={label}>
        <circle className="share-ring__track" cx="20" cy="20" r={RADIUS} />
        {parts.map(
          ({ name, size, start, color }) =>
            size > 0 && (
              <circle
                key={name}
                cx="20"
                cy="20"
                r={RADIUS}
                stroke={color}
                strokeDasharray={`${Math.min(size, AROUND - start)} ${AROUND}`}
                strokeDashoffset={-start}
              />
            ),
        )}
      </svg>
      <ul className="share-ring__legend">
        {parts.map(({ name, text, color }) => (
          <li key={name}>
            <i style={{ background: color }} />
            <span>{name}</span>
            <b>{text}</b>
          </li>
        ))}
      </ul>
    </div>
  );
}
