import { type ReactNode, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';

const findPanel = () => document.getElementById('artifacts-parts');

/** Calls `take` with the chat's note panel, which may itself still be loading. */
function whenPanelExists(take: (panel: HTMLElement) => void): () => void {
  const panel = findPanel();
  if (panel) {
    take(panel);
    return () => undefined;
  }
  const observer = new MutationObserver(() => {
    const late = findPanel();
    if (!late) return;
    observer.disconnect();
    take(late);
  });
  observer.observe(document.body, { childList: true, subtree: true });
  return () => observer.disconnect();
}

/**
 * Draws into the note panel over the conversation. The panel empties itself when it closes, so that the content has an
 * element of its own in there: React finds its nodes where it left them.
 */
export function StepPortal({ children }: { children?: ReactNode | (() => ReactNode) }) {
  const [host] = useState(() => document.createElement('div'));
  useLayoutEffect(() => {
    const forget = whenPanelExists((panel) => panel.appendChild(host));
    return () => {
      forget();
      host.remove();
    };
  }, [host]);
  return createPortal(typeof children === 'function' ? children() : children, host);
}
