import type { ReactNode } from 'react';
import { useTextScale } from '~/ui/useTextScale';
import './CardGrid.css';

/** Cards of securities, three to the width; with large texts two. */
export const CardGrid = ({ children }: { children: ReactNode }) => (
  <div className={`card-grid ${useTextScale() > 1.2 ? 'is-large' : ''}`}>{children}</div>
);
