import type { ReactNode } from 'react';
import { useHasLargeText } from '~/ui/useTextScale';
import './CardGrid.css';

/** Cards of securities, three to the width; with large texts two. */
export const CardGrid = ({ children }: { children: ReactNode }) => (
  <div className={`card-grid ${useHasLargeText() ? 'is-large' : ''}`}>{children}</div>
);
