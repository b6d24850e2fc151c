/*
 * Builds stroke icons from bare path data. `icon` wraps a picture in one shared svg frame and
 * returns a component, so the exports differ in their paths alone. Lines take the colour of the
 * surrounding text, and `aria-hidden` keeps the picture from screen readers: a button holding just
 * an icon needs its own label.
 */
import type { ReactNode } from 'react';

/** As large as the text beside them. */
const icon = (picture: ReactNode) =>
  function DocumentIcon({ className }: { className?: string }) {
    return (
      <svg
        className={className}
        viewBox="0 0 24 24"
        width="18"
        height="18"
        fill="none"
        stroke="currentColor"
        strokeWidth="1.8"
        strokeLinecap="round"
        strokeLinejoin="round"
        aria-hidden="true"
        focusable="false"
      >
        {picture}
      </svg>
    );
  };

export const QuoteIcon = icon(
  <path d="M9.5 6.5C6.5 7.6 5 9.8 5 13v4h5v-5H7M18.5 6.5c-3 1.1-4.5 3.3-4.5 6.5v4h5v-5h-3" />,
);
export const TickIcon = icon(<path d="m5 12.5 4.5 4.5L19 7.5" />);
export const ArcIcon = icon(<path d="M12 3a9 9 0 1 1-9 9" />);
export const OpenOutsideIcon = icon(
  <path d="M13 5h6v6M19 5l-8.5 8.5M10 5H6a1 1 0 0 0-1 1v12a1 1 0 0 0 1 1h12a1 1 0 0 0 1-1v-4" />,
);
export const DownloadIcon = icon(<path d="M12 4v11M7.5 10.5 12 15l4.5-4.5M5 19.5h14" />);
/**
 * The column line starts at y=10, below the head row, which therefore stays undivided.
 */
export const TableIcon = icon(<path d="M4 5h16v14H4ZM4 10h16M4 14.5h16M10 10v9" />);
