import type { ReactNode } from 'react';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import './QuoteCards.css';

interface QuoteCardsProps {
  title: string;
  children: ReactNode;
}

/** Securities of one kind, three to the width. */
export const QuoteCards = ({ title, children }: QuoteCardsProps) => (
  <section>
    <SectionHeader title={title} />
    <div className="quote-cards">{children}</div>
  </section>
);
