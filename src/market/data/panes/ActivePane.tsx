import type { ReactNode, Ref } from 'react';
import { PaneActivityContext, usePaneActivity } from './usePaneActivity';

interface ActivePaneProps {
  active: boolean;
  className?: string;
  ref?: Ref<HTMLDivElement>;
  children: ReactNode;
}

/**
 * A tab's content, or a page under another one: while hidden it keeps its state and its place, isn't laid out, and the
 * live data inside it draws nothing.
 */
export function ActivePane({ active, className, ref, children }: ActivePaneProps) {
  // A pane inside a hidden one is hidden, too.
  const isAround = usePaneActivity();
  return (
    <PaneActivityContext value={active && isAround}>
      <div ref={ref} className={className} hidden={!active}>
        {children}
      </div>
    </PaneActivityContext>
  );
}
