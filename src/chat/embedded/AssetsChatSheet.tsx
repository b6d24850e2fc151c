import { useState } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { useOpenChat } from './useOpenChat';

const ExpertSheet = lazyComponent(() => import('./ExpertSheet').then((m) => m.ExpertSheet));

interface AssetsChatSheetProps {
  /** Of several pages on top of each other only the one in sight answers. */
  isActive?: boolean;
}

/** The chat behind the bar of a market screen. Message box and answers load with its first opening. */
export function AssetsChatSheet({ isActive = true }: AssetsChatSheetProps) {
  const { open, close } = useOpenChat('others', isActive);
  /** A closed sheet keeps its expert, whose answer may still be under way. */
  const [shown, setShown] = useState(open);
  if (open && open !== shown) setShown(open);
  return (
    <LazyPart onClose={close}>
      {shown && <ExpertSheet source={shown} visible={open !== null} onClose={close} />}
    </LazyPart>
  );
}
