import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { assetsActions, type AssetsState } from '~/chat/engine/store/assetsSlice';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { EmbeddedSource } from './embeddedSources';

const ExpertSheet = lazyComponent(() => import('./ExpertSheet').then((m) => m.ExpertSheet));

interface AssetsChatSheetProps {
  source: Exclude<EmbeddedSource, 'meeting'>;
  expertTitle: string;
  /** Of several pages on top of each other only the one in sight answers. */
  isActive?: boolean;
}

/** The chat behind the bar of a market screen. Composer and answers load with its first opening. */
export function AssetsChatSheet({ source, expertTitle, isActive = true }: AssetsChatSheetProps) {
  const dispatch = useDispatch();
  const isOpen = useSelector(
    ({ assets }: { assets: AssetsState }) => assets.isChatSheetOpen && assets.activeChatSource === source,
  );
  const visible = isOpen && isActive;
  const [wasOpened, setWasOpened] = useState(visible);
  if (visible && !wasOpened) setWasOpened(true);
  const close = () => dispatch(assetsActions.closeChatSheet());
  // Whoever leaves the page leaves its chat.
  useEffect(() => () => void dispatch(assetsActions.closeChatSheet()), [dispatch]);
  return (
    <LazyPart onClose={close}>
      {wasOpened && (
        <ExpertSheet source={source} expertTitle={expertTitle} visible={visible} onClose={close} />
      )}
    </LazyPart>
  );
}
