import type { ReactNode } from 'react';
import './TaskFormField.css';

interface TaskFormFieldProps {
  label: string;
  /** An input, or a `FieldButton`: it takes its name from the label. */
  children: ReactNode;
}

/** One line of a form: what is asked, and below it the place for the answer. */
export const TaskFormField = ({ label, children }: TaskFormFieldProps) => (
  <label className="task-form-field">
    <span className="task-form-field__label">{label}</span>
    {children}
  </label>
);
