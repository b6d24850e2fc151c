/*
 * Draws a viewer's title with any actions beside it, or nothing when it has neither, so no empty
 * header remains.
 */
import type { ReactNode } from 'react';
import './viewers.css';

interface ViewerTitleProps {
  title?: string;
  /** Actions beside it. */
  children?: ReactNode;
}

export const ViewerTitle = ({ title, children }: ViewerTitleProps) =>
  title || children ? (
    <div className="remote-viewer-header">
      <span className="remote-viewer-title">{title}</span>
      {children}
    </div>
  ) : null;
