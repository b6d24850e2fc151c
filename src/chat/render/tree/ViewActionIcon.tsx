interface ViewActionIconProps {
  className?: string;
  /** Width and height in pixels. */
  size?: number | string;
}

/** An eye: there is something to look at. Answers may bring it as a node, so it takes nothing else from outside. */
export function ViewActionIcon({ className, size = 16 }: ViewActionIconProps) {
  return (
    <svg
      className={className}
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.8"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      focusable="false"
    >
      <path d="M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12Z" />
      <circle cx="12" cy="12" r="3" />
    </svg>
  );
}
