import './ProgressLine.css';

interface ProgressLineProps {
  /** What it tells of. */
  label: string;
  value: number;
  most?: number;
}

/** How much of something is done. */
export function ProgressLine({ label, value, most = 100 }: ProgressLineProps) {
  const done = Math.min(Math.max(value, 0), most);
  return (
    <div
      className="orvex-progress-line"
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={most}
      aria-valuenow={done}
    >
      <span style={{ width: most > 0 ? `${(100 * done) / most}%` : 0 }} />
    </div>
  );
}
