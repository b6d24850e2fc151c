import { useLayoutEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { assetsActions, type AssetsState } from '~/chat/engine/store/assetsSlice';
import { type EmbeddedSource, isEmbeddedSource } from './conversation/embeddedSources';

interface WithChats {
  assets: AssetsState;
}

/** Meetings bring a sheet of their own, since each has its own conversation. */
const KINDS = {
  meeting: (source: EmbeddedSource) => source === 'meeting',
  others: (source: EmbeddedSource) => source !== 'meeting',
};

/** The expert whose chat has been opened, where the screen shows this kind, and what closes it. */
export function useOpenChat(kind: keyof typeof KINDS, isActive = true) {
  const dispatch = useDispatch();
  const store = useStore<WithChats>();
  const read = ({ assets: { isChatSheetOpen, activeChatSource: source } }: WithChats) =>
    isActive && isChatSheetOpen && isEmbeddedSource(source) && KINDS[kind](source) ? source : null;
  const open = useSelector(read);
  // Whoever leaves the page leaves its chat, but not the one that the next page has opened. Another user, for whom the
  // page begins anew, doesn't see it go.
  useLayoutEffect(() => {
    if (!open) return undefined;
    return () => {
      const { isChatSheetOpen, activeChatSource } = store.getState().assets;
      if (isChatSheetOpen && activeChatSource === open) dispatch(assetsActions.closeChatSheet());
    };
  }, [open, store, dispatch]);
  return { open, close: () => void dispatch(assetsActions.closeChatSheet()) };
}
