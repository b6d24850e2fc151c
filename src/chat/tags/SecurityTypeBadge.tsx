import './tags.css';

const CATEGORIES = ['stock', 'index', 'fund', 'bond', 'derivative'];

interface SecurityTypeBadgeProps {
  label?: string;
  /** Gives the colour. */
  category?: string;
  className?: string;
}

export function SecurityTypeBadge({ label, category = '', className = '' }: SecurityTypeBadgeProps) {
  if (!label) return null;
  const known = CATEGORIES.includes(category) ? category : 'other';
  return (
    <span
      className={`orvex-stock-type-badge orvex-stock-type-badge--${known} ${className}`.trim()}
      title={label}
    >
      {label}
    </span>
  );
}
