import { ListRow } from './ListRow';

interface ChoiceRowsProps {
  /** What is chosen, for screen readers. */
  label: string;
  options: readonly { key: string; label: string; description?: string }[];
  /** Key of the present choice. */
  value: string;
  disabled?: boolean;
  onChoose: (key: string) => void;
}

/** A few values in sight, of which one holds. */
export const ChoiceRows = ({ label, options, value, disabled, onChoose }: ChoiceRowsProps) => (
  <div role="radiogroup" aria-label={label}>
    {options.map((option) => (
      <ListRow
        key={option.key}
        role="radio"
        aria-checked={option.key === value}
        isSelected={option.key === value}
        title={option.label}
        description={option.description}
        disabled={disabled}
        onClick={() => onChoose(option.key)}
      />
    ))}
  </div>
);
