import { useEffect, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { assetsActions, type AssetsState } from '~/chat/engine/store/assetsSlice';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { isEmbeddedSource } from './conversation/embeddedSources';

const ExpertSheet = lazyComponent(() => import('./ExpertSheet').then((m) => m.ExpertSheet));

interface WithChats {
  assets: AssetsState;
}

/** Meetings bring a sheet of their own, since each has its own conversation. */
function openExpert({ assets: { isChatSheetOpen, activeChatSource } }: WithChats) {
  const isExpert = isChatSheetOpen && isEmbeddedSource(activeChatSource) && activeChatSource !== 'meeting';
  return isExpert ? activeChatSource : null;
}

interface AssetsChatSheetProps {
  /** Of several pages on top of each other only the one in sight answers. */
  isActive?: boolean;
}

/** The chat behind the bar of a market screen. Message box and answers load with its first opening. */
export function AssetsChatSheet({ isActive = true }: AssetsChatSheetProps) {
  const dispatch = useDispatch();
  const store = useStore<WithChats>();
  const wanted = useSelector(openExpert);
  const open = isActive ? wanted : null;
  /** A closed sheet keeps its expert, whose answer may still be under way. */
  const [shown, setShown] = useState(open);
  if (open && open !== shown) setShown(open);
  const close = () => dispatch(assetsActions.closeChatSheet());
  // Whoever leaves the page leaves its chat, but not the one that the next page has opened.
  useEffect(() => {
    if (!open) return undefined;
    return () => {
      if (openExpert(store.getState()) === open) dispatch(assetsActions.closeChatSheet());
    };
  }, [open, store, dispatch]);
  return (
    <LazyPart onClose={close}>
      {shown && <ExpertSheet source={shown} visible={open !== null} onClose={close} />}
    </LazyPart>
  );
}
