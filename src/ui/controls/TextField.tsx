import type { InputHTMLAttributes } from 'react';
import './TextField.css';

/** A field for a name or a few words. */
export const TextField = ({ className = '', ...field }: InputHTMLAttributes<HTMLInputElement>) => (
  <input {...field} className={`orvex-text-field ${className}`.trim()} />
);
