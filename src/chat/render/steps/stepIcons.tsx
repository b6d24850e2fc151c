/*
 * Builds the step icons from one shared svg frame, into which each icon puts its own shapes.
 */
import type { ReactNode } from 'react';

/**
 * Call this at module level: a call during a render would make a new component type each time, and
 * React would mount the icon anew.
 */
const icon = (picture: ReactNode) =>
  function StepIcon({ className = '' }: { className?: string }) {
    // The icon is hidden from screen readers, so its meaning must also be given in text.
    return (
      <svg
        className={`step-icon ${className}`.trim()}
        viewBox="0 0 24 24"
        width="16"
        height="16"
        fill="none"
        stroke="currentColor"
        strokeWidth="2"
        strokeLinecap="round"
        strokeLinejoin="round"
        aria-hidden="true"
        focusable="false"
      >
        {picture}
      </svg>
    );
  };

export const CodeIcon = icon(<path d="m8 7-5 5 5 5M16 7l5 5-5 5M13.5 5l-3 14" />);

export const ClockIcon = icon(
  <>
    <circle cx="12" cy="12" r="9" />
    <path d="M12 7v5l3 2" />
  </>,
);

export const HelpIcon = icon(
  <>
    <circle cx="12" cy="12" r="9" />
    <path d="M9.5 9.5a2.5 2.5 0 1 1 3.6 2.2c-.7.4-1.1.9-1.1 1.8M12 16.5v.01" />
  </>,
);

export const PlayIcon = icon(<path d="M7 4.5v15l12-7.5Z" />);
