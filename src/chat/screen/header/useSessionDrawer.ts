import { useCallback, useState } from 'react';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

/** Everything that lies over the conversation goes before something else opens. */
function closeOverlays(): void {
  const { dispatch } = appStore;
  dispatch(a2aActions.setArtifactsObj({ isShow: false, noteId: '' }));
  dispatch(a2aActions.setShowPopData({ isShowPop: false }));
  window.dispatchEvent(new Event('orvex-close-skill-popover'));
  dispatch(a2aActions.setShowShareFlag(false));
}

export interface DrawerControl {
  /** The page's own drawer, where the host has none. */
  isOpen: boolean;
  setIsOpen: (isOpen: boolean) => void;
  open: () => void;
  /** By the button of the host's title bar. */
  openFromHost: () => void;
}

/** The list of earlier conversations: the host's drawer, else the page's. */
export function useSessionDrawer(): DrawerControl {
  const [isOpen, setIsOpen] = useState(false);
  const open = useCallback(() => {
    closeOverlays();
    const drawer = window.webkit?.messageHandlers?.orvexAssistantDrawer;
    const { contextId } = appStore.getState().a2a;
    if (drawer?.postMessage) drawer.postMessage({ action: 'open', contextId });
    else setIsOpen((isShown) => !isShown);
  }, []);
  const openFromHost = useCallback(() => {
    trackEvent('chat.session-drawer.open');
    open();
  }, [open]);
  return { isOpen, setIsOpen, open, openFromHost };
}
