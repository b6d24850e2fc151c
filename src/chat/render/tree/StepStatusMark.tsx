import './StepStatusMark.css';

const PICTURES: Record<string, string> = {
  completed: 'm7.5 12.5 3 3 6-6.5',
  failed: 'm8.5 8.5 7 7M15.5 8.5l-7 7',
};

interface StepStatusMarkProps {
  /** "running", "completed" or "failed"; anything else counts as running. */
  status: string;
  className?: string;
}

/** How far a tool call or a step of an agent has come. */
export function StepStatusMark({ status, className = '' }: StepStatusMarkProps) {
  const picture = PICTURES[status];
  return (
    <span className={`step-status-mark status-${status || 'running'} ${className}`.trim()}>
      <svg viewBox="0 0 24 24" aria-hidden="true" focusable="false">
        {picture && <circle cx="12" cy="12" r="9.5" />}
        <path d={picture ?? 'M12 2.5a9.5 9.5 0 1 1-9.5 9.5'} />
      </svg>
    </span>
  );
}
