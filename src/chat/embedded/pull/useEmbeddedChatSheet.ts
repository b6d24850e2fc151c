import { useCallback, useEffect, useLayoutEffect, useRef, useState, type RefCallback } from 'react';
import { followPull } from './followPull';

interface EmbeddedChatSheetOptions {
  visible: boolean;
  onClose: () => void;
}

/**
 * Lets a bottom sheet with a chat in it be pulled down. `sheetRef` belongs to the sheet's content, `resetAfterClose` is
 * called when the sheet has gone.
 */
export function useEmbeddedChatSheet({ visible, onClose }: EmbeddedChatSheetOptions) {
  const [content, sheetRef] = useState<HTMLElement | null>(null);
  const latest = useRef(onClose);
  useLayoutEffect(() => {
    latest.current = onClose;
  });
  const body = content?.closest<HTMLElement>('.adm-popup-body') ?? null;
  const resetAfterClose = useCallback(() => {
    body?.classList.remove('is-dragging');
    body?.style.setProperty('--chat-sheet-drag-y', '0px');
  }, [body]);
  useEffect(() => {
    if (!visible || !content || !body) return undefined;
    resetAfterClose();
    return followPull(content, body, () => latest.current());
  }, [visible, content, body, resetAfterClose]);
  return { sheetRef: sheetRef as RefCallback<HTMLElement>, resetAfterClose };
}
