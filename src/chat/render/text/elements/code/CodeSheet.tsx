import type { ReactNode } from 'react';
import '../sheets.css';

/** Code without a title: what scrolls stands on a sheet that doesn't. */
export const CodeSheet = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div className="md-code-sheet">
    <pre className={className}>{children}</pre>
  </div>
);
