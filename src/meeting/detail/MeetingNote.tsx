import type { ReactNode } from 'react';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';

/** A part of what was written down. */
export const MeetingNote = ({ title, children }: { title?: string; children: ReactNode }) => (
  <Card>
    {title && <SectionHeader title={title} />}
    {children}
  </Card>
);
