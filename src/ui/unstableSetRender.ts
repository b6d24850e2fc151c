import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';

/**
 * The build puts this in place of the UI kit's module of the same name: how toasts and dialogs that are opened by a
 * call get onto the page. The kit's own way ended with React 18, and would weigh on the first screen.
 */
export const unstableSetRender = () => (node: ReactNode, container: Element) => {
  const root = createRoot(container);
  root.render(node);
  // A root can't be removed from within its own render.
  return () => void setTimeout(() => root.unmount());
};
