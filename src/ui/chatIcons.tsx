import { lineIcon } from './lineIcon';

/** A wand with sparks. */
export const SkillIcon = lineIcon(
  <>
    <path d="m3 18 11-11 3 3L6 21Z" />
    <path d="m11 10 3 3" />
    <path d="M6 3v4M4 5h4M19 14v4M17 16h4M19 3v.01" />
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
    <rect x="5" y="8" width="14" height="12" rx="3" />
    <path d="M12 8V4H9M9.5 13v2M14.5 13v2M2 13v2M22 13v2" />
  </>,
);

/** A nucleus with two orbits. */
export const ResearchModeIcon = lineIcon(
  <>
    <ellipse cx="12" cy="12" rx="11" ry="4.6" transform="rotate(45 12 12)" />
    <ellipse cx="12" cy="12" rx="11" ry="4.6" transform="rotate(-45 12 12)" />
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

/** A bubble with a plus. */
export const NewChatIcon = lineIcon(
  <>
    <path d="M12 4a8 8 0 1 0 4.6 14.6L21 20l-1.4-4.4A8 8 0 0 0 12 4Z" />
    <path d="M12 9v6M9 12h6" />
  </>,
);
