import type { ReactNode } from 'react';
import './SheetBody.css';

/** What stands below a sheet's heading: it scrolls when the sheet is full. */
export const SheetBody = ({ description, children }: { description?: string; children: ReactNode }) => (
  <div className="orvex-sheet-body">
    {description && <p className="orvex-sheet-body__description">{description}</p>}
    {children}
  </div>
);
