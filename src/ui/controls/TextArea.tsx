import type { TextareaHTMLAttributes } from 'react';
import './TextArea.css';

interface TextAreaProps extends Omit<TextareaHTMLAttributes<HTMLTextAreaElement>, 'value' | 'onChange'> {
  value: string;
  /** How many characters it takes; it counts them. */
  maxLength: number;
  onChange: (text: string) => void;
}

/** A field for some sentences. */
export const TextArea = ({ value, maxLength, onChange, className = '', ...field }: TextAreaProps) => (
  <div className={`orvex-text-area ${className}`.trim()}>
    <textarea
      {...field}
      value={value}
      maxLength={maxLength}
      onChange={({ target }) => onChange(target.value)}
    />
    <span className="orvex-text-area__count" aria-hidden="true">
      {value.length}/{maxLength}
    </span>
  </div>
);
