import type { ReactNode } from 'react';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { CardGrid } from './CardGrid';

interface QuoteCardsProps {
  title: string;
  /** Chooses which securities they are. */
  choice?: ReactNode;
  children: ReactNode;
}

/** Securities of one kind, under a heading. */
export const QuoteCards = ({ title, choice, children }: QuoteCardsProps) => (
  <section>
    <SectionHeader title={title} />
    {choice}
    <CardGrid>{children}</CardGrid>
  </section>
);
