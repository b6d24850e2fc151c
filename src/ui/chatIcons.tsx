import type { ReactNode } from 'react';

interface IconProps {
  className?: string;
}

/** Line icons in the colour of the text beside them, which says what they mean. */
const lineIcon = (picture: ReactNode) =>
  function LineIcon({ className }: IconProps) {
    return (
      <svg
        className={className}
        width="24"
        height="24"
        viewBox="0 0 24 24"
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

/** A wand with sparks. */
export const SkillIcon = lineIcon(
  <>
    <path d="M4 20 14.5 9.5" />
    <path d="m12.5 7.5 4 4" />
    <path d="M17.5 2.5v4M15.5 4.5h4M20 12v3M18.5 13.5h3M8.5 3.5v3M7 5h3" />
  </>,
);

/** Bars under a trend line. */
export const StockIcon = lineIcon(
  <>
    <path d="M5 21v-4M10 21v-7M15 21v-5M20 21v-9" />
    <path d="m3 11 6-5 5 4 7-7" />
  </>,
);

/** A chevron that points down. */
export const ArrowIcon = lineIcon(<path d="m6 9 6 6 6-6" />);

/** A lightning bolt. */
export const QuickModeIcon = lineIcon(<path d="M13 2 4 14h7l-1 8 9-12h-7l1-8Z" />);

/** A robot's head. */
export const AgentModeIcon = lineIcon(
  <>
    <rect x="4" y="8" width="16" height="12" rx="3" />
    <path d="M12 8V4M9 13v2M15 13v2M1.5 13v3M22.5 13v3" />
    <path d="M10.5 3.5h3" />
  </>,
);

/** A nucleus with two orbits. */
export const ResearchModeIcon = lineIcon(
  <>
    <ellipse cx="12" cy="12" rx="10" ry="4.2" transform="rotate(45 12 12)" />
    <ellipse cx="12" cy="12" rx="10" ry="4.2" transform="rotate(-45 12 12)" />
    <path d="M12 12h.01" />
  </>,
);

/** Two persons. */
export const ExpertModeIcon = lineIcon(
  <>
    <circle cx="9" cy="8" r="4" />
    <path d="M2 21v-1a5 5 0 0 1 5-5h4a5 5 0 0 1 5 5v1" />
    <path d="M16 4.3a4 4 0 0 1 0 7.4M19 15.4a5 5 0 0 1 3 4.6v1" />
  </>,
);
