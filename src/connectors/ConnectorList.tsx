import type { ReactNode } from 'react';
import './ConnectorList.css';

/** The frame around rows of sources. */
export const ConnectorList = ({ children }: { children: ReactNode }) => (
  <ul className="connector-list">{children}</ul>
);
