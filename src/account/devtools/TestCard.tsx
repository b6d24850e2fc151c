/*
 * Draws a titled card for the test pages, with an optional description between the heading and the
 * content; without one, no empty paragraph is left behind.
 */
import type { ReactNode } from 'react';
import { Card } from '~/ui/cards/Card';
import './TestCard.css';

interface TestCardProps {
  title: string;
  description?: ReactNode;
  children: ReactNode;
}

/** One subject on a page for testers. */
export const TestCard = ({ title, description, children }: TestCardProps) => (
  <Card className="my-account__test-card">
    <h2 className="my-account__test-title">{title}</h2>
    {description && <p className="my-account__test-desc">{description}</p>}
    {children}
  </Card>
);
