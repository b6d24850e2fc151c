import type { ReactNode } from 'react';
import './FormField.css';

interface FormFieldProps {
  label: string;
  /** An input, or a button that asks for it: it takes its name from the label. */
  children: ReactNode;
}

/** One line of a form: what is asked, and below it the place for the answer. */
export const FormField = ({ label, children }: FormFieldProps) => (
  <label className="form-field">
    <span className="form-field__label">{label}</span>
    {children}
  </label>
);
