/*
 * Shows a list of texts one at a time by shifting a column of them upwards behind a single line.
 * One state value, the position, drives the shift, and a timer raises it until the last text is
 * reached. When inactive it shows the fallback text or nothing.
 */
import { useEffect, useState } from 'react';
import './ParamsMarquee.css';

interface ParamsMarqueeProps {
  texts?: string[];
  isActive?: boolean;
  /** Milliseconds that each text stays. */
  interval?: number;
  /** Shown once nothing rolls any more. */
  fallbackText?: string;
  className?: string;
}

const NO_TEXTS: string[] = [];
/** As in the styles. */
const LINE_HEIGHT = 22;

/** Rolls texts through one line, each once; the last one stays. */
export function ParamsMarquee({
  texts = NO_TEXTS,
  isActive = true,
  interval = 2000,
  fallbackText = '',
  className = '',
}: ParamsMarqueeProps) {
  const [position, setPosition] = useState(0);
  // Without texts this is -1, which keeps isRolling false. Of three texts, positions 0 to 2 shift
  // by 0, -22 and -44 px.
  const last = texts.length - 1;
  const isRolling = isActive && last >= 0;
  // Resets during render, so the next run starts at the first text. The check for 0 is needed, or
  // each render would cause another.
  if (!isRolling && position !== 0) setPosition(0);

  useEffect(() => {
    // Each move sets up the timer for the next one; at the last text none is started.
    if (!isRolling || position >= last) return undefined;
    const timer = setTimeout(() => setPosition(position + 1), interval);
    return () => clearTimeout(timer);
  }, [isRolling, position, last, interval]);

  if (!isActive) {
    return fallbackText ? (
      <span className={`orvex-params-marquee-fallback ${className}`.trim()} title={fallbackText}>
        {fallbackText}
      </span>
    ) : null;
  }
  if (!isRolling) return null;
  return (
    <span className={`orvex-params-marquee ${className}`.trim()}>
      <span
        className="orvex-params-marquee-content"
        style={{ transform: `translateY(${-LINE_HEIGHT * Math.min(position, last)}px)` }}
      >
        {texts.map((text, index) => (
          <span key={`${index}-${text}`} className="orvex-params-marquee-item" title={text}>
            {text}
          </span>
        ))}
      </span>
    </span>
  );
}
