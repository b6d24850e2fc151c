import { Icon } from '~/ui/icons/Icon';
import { formatDuration } from './formatDuration';
import './AgentStepRow.css';

interface DurationProps {
  /** ISO date and time. */
  start?: string;
  /** The same, or milliseconds. Without it nothing is shown. */
  end?: string | number;
  className: string;
}

export function Duration({ start, end, className }: DurationProps) {
  const endTime = typeof end === 'number' ? end : Date.parse(end ?? '');
  const text = formatDuration(endTime - Date.parse(start ?? ''));
  return text ? (
    <span className={`step-duration ${className}`}>
      <Icon name="clock" size={12} className="step-icon" />
      {text}
    </span>
  ) : null;
}
