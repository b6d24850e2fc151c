/** Bars, of which one more is full for each tier. */
export const TierIcon = ({ level, className }: { level: number; className: string }) => (
  <svg className={className} viewBox="0 0 16 16" aria-hidden="true" focusable="false">
    {[0, 1, 2].map((bar) => (
      <rect
        key={bar}
        x={2 + bar * 4.5}
        y={9 - bar * 3.5}
        width="3"
        height={5 + bar * 3.5}
        rx="1"
        fill="currentColor"
        opacity={bar <= level ? 1 : 0.25}
      />
    ))}
  </svg>
);
