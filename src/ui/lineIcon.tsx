import type { ReactNode } from 'react';

interface LineIconProps {
  className?: string;
}

/** An icon in the colour of the text beside it, which says what it means. `size` in pixels, of lines in 24ths of it. */
export const lineIcon = (picture: ReactNode, size = 24, lineWidth = 2) =>
  function LineIcon({ className }: LineIconProps) {
    return (
      <svg
        className={className}
        width={size}
        height={size}
        viewBox="0 0 24 24"
        fill="none"
        stroke="currentColor"
        strokeWidth={lineWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        aria-hidden="true"
        focusable="false"
      >
        {picture}
      </svg>
    );
  };
