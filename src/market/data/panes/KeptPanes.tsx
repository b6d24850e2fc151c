import { type ComponentProps, type ReactNode, useState } from 'react';
import { LazyPart } from '~/ui/load/LazyPart';
import { Placeholder } from '~/ui/load/Placeholder';
import { useScrollPlace } from '~/ui/useReturnState';
import { ActivePane } from './ActivePane';

interface KeptPanesProps<Pane extends { id: string }> {
  panes: readonly Pane[];
  open: Pane['id'];
  /** It is there from the start, whichever one is open. */
  first?: Pane['id'];
  className: string;
  children: (pane: Pane) => ReactNode;
}

/** Whoever has left the page from here finds his place again. */
const KeptPane = ({ name, ...pane }: ComponentProps<typeof ActivePane> & { name: string }) => (
  <ActivePane {...pane} ref={useScrollPlace(name)} />
);

/** The content of tabs: each is made when its tab is first opened, and stays behind the others afterwards. */
export function KeptPanes<Pane extends { id: string }>({
  panes,
  open,
  first,
  className,
  children,
}: KeptPanesProps<Pane>) {
  const [visited, setVisited] = useState(() => [first ?? open]);
  if (!visited.includes(open)) setVisited([...visited, open]);
  return panes
    .filter(({ id }) => visited.includes(id))
    .map((pane) => (
      <KeptPane key={pane.id} name={pane.id} active={pane.id === open} className={className}>
        <LazyPart placeholder={<Placeholder kind="rows" count={8} />}>{children(pane)}</LazyPart>
      </KeptPane>
    ));
}
