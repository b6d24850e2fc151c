/** Leads on, behind the words of a row. As high as they are. */
export const ChevronRightIcon = ({ className }: { className?: string }) => (
  <svg
    width="1em"
    height="1em"
    viewBox="0 0 16 16"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.25"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    className={className}
    style={{ flex: 'none' }}
  >
    <path d="m6 3.5 4.5 4.5L6 12.5" />
  </svg>
);
