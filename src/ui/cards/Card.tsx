import type { HTMLAttributes } from 'react';
import './Card.css';

/** The frame around what belongs together. */
export const Card = ({ className = '', ...section }: HTMLAttributes<HTMLElement>) => (
  <section {...section} className={`orvex-card ${className}`.trim()} />
);
