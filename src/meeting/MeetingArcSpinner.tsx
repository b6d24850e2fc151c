import type { CSSProperties } from 'react';
import './MeetingArcSpinner.css';

const RADIUS = 7;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;
const BOX = 18;

interface MeetingArcSpinnerProps {
  size?: number;
  color?: string;
  className?: string;
}

/** An arc that draws and undraws itself while it turns. */
export function MeetingArcSpinner({ size = 18, color = '#e22c2f', className = '' }: MeetingArcSpinnerProps) {
  return (
    <svg
      className={`meeting-arc-spinner ${className}`}
      style={{ '--meeting-arc-circumference': `${CIRCUMFERENCE}px` } as CSSProperties}
      width={size}
      height={size}
      viewBox={`0 0 ${BOX} ${BOX}`}
      aria-hidden="true"
    >
      <circle
        className="meeting-arc-spinner__arc"
        cx={BOX / 2}
        cy={BOX / 2}
        r={RADIUS}
        fill="none"
        stroke={color}
        strokeWidth="2"
        strokeLinecap="round"
        transform={`rotate(-90 ${BOX / 2} ${BOX / 2})`}
      />
    </svg>
  );
}
