import type { ButtonHTMLAttributes } from 'react';
import { pressableWhen } from './pressableWhen';
import './Switch.css';

interface SwitchProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'onChange'> {
  isOn: boolean;
  /** What a tap does, in the reader's language. */
  label: string;
  onChange: (isOn: boolean) => void;
}

/** Turns something on or off at once, without a button to confirm it. */
export const Switch = ({ isOn, label, onChange, disabled, className = '', ...button }: SwitchProps) => (
  <button
    type="button"
    role="switch"
    aria-checked={isOn}
    aria-label={label}
    {...button}
    className={`orvex-switch ${className}`.trim()}
    {...pressableWhen(!disabled, () => onChange(!isOn))}
  >
    <span className="orvex-switch__track" />
  </button>
);
