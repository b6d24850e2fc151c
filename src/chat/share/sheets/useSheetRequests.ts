import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { useDelayedCloseNotice } from '~/ui/useDelayedCloseNotice';
import { type CreativeSheetRequest, readSheetRequest } from './CreativeSheetRequest';

const post = (message: object) => window.webkit?.messageHandlers?.orvexComposerPage?.postMessage?.(message);

/** The host's requests, one at a time, and this page's answers, one for each at the most. */
export function useSheetRequests() {
  const [request, setRequest] = useState<CreativeSheetRequest>();
  const [isVisible, setIsVisible] = useState(false);
  const requestId = request?.requestId;
  /** Of the request that still awaits its answer. */
  const openId = useRef<string>(undefined);

  const answer = (message: { action: 'select'; selection: string } | { action: 'close' }) => {
    if (!requestId || openId.current !== requestId) return;
    openId.current = undefined;
    post({ ...message, requestId });
  };
  const hide = useCallback(() => setIsVisible(false), []);
  const { close, afterClose, cancel } = useDelayedCloseNotice(requestId, hide, () =>
    answer({ action: 'close' }),
  );

  useLayoutEffect(() => {
    const take = (event: Event) => {
      const next = readSheetRequest((event as CustomEvent<unknown>).detail);
      cancel();
      openId.current = next.requestId;
      setRequest(next);
      setIsVisible(true);
    };
    const drop = () => {
      cancel();
      openId.current = undefined;
      hide();
    };
    window.addEventListener('orvex:composer-page-open', take);
    window.addEventListener('orvex:composer-page-hide', drop);
    post({ action: 'prepared' });
    return () => {
      window.removeEventListener('orvex:composer-page-open', take);
      window.removeEventListener('orvex:composer-page-hide', drop);
    };
  }, [cancel, hide]);

  const select = (selection: string) => answer({ action: 'select', selection });
  return { request, select, hide, sheet: { visible: isVisible, onClose: close, afterClose } };
}
