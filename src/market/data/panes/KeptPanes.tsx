import { type ReactNode, useState } from 'react';
import { LazyPart } from '~/ui/load/LazyPart';
import { Placeholder } from '~/ui/load/Placeholder';
import { ActivePane } from './ActivePane';

interface KeptPanesProps<Id extends string> {
  ids: readonly Id[];
  open: Id;
  /** It is there from the start, whichever one is open. */
  first?: Id;
  className: string;
  children: (id: Id) => ReactNode;
}

/** The content of tabs: each is made when its tab is first opened, and stays behind the others afterwards. */
export function KeptPanes<Id extends string>({ ids, open, first, className, children }: KeptPanesProps<Id>) {
  const [visited, setVisited] = useState(() => [first ?? open]);
  if (!visited.includes(open)) setVisited([...visited, open]);
  return ids
    .filter((id) => visited.includes(id))
    .map((id) => (
      <ActivePane key={id} active={id === open} className={className}>
        <LazyPart placeholder={<Placeholder kind="rows" count={8} />}>{children(id)}</LazyPart>
      </ActivePane>
    ));
}
