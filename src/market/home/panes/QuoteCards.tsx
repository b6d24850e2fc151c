import type { ReactNode } from 'react';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import './QuoteCards.css';

interface QuoteCardsProps {
  title: string;
  /** Chooses which securities they are. */
  choice?: ReactNode;
  children: ReactNode;
}

/** Securities of one kind, three to the width. */
export const QuoteCards = ({ title, choice, children }: QuoteCardsProps) => (
  <section>
    <SectionHeader title={title} />
    {choice}
    <div className="quote-cards">{children}</div>
  </section>
);
