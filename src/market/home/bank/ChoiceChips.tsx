import { withKeyToggled } from './bankOptions';
import './ChoiceChips.css';

interface ChoiceChipsProps {
  /** What is chosen, for screen readers. */
  label: string;
  options: readonly { key: string; label: string }[];
  chosen: readonly string[];
  onChange: (chosen: string[]) => void;
}

/** Filters of which any number may be on. */
export const ChoiceChips = ({ label, options, chosen, onChange }: ChoiceChipsProps) => (
  <div className="choice-chips" role="group" aria-label={label}>
    {options.map((option) => (
      <button
        key={option.key}
        type="button"
        className={`choice-chips__chip ${chosen.includes(option.key) ? 'is-on' : ''}`}
        aria-pressed={chosen.includes(option.key)}
        onClick={() => onChange(withKeyToggled(chosen, option.key))}
      >
        <span>{option.label}</span>
      </button>
    ))}
  </div>
);
