import { createContext, useCallback, useContext } from 'react';
import { useNavigate } from 'react-router';
import { parseNerTarget } from '~/app/base/links/nerLink';
import { tryOpenNativeStockDetail } from '~/app/host/navigation/tryOpenNativeStockDetail';

/** Opens a route over the chat page, which stays as it is underneath; given by the layer around all screens. */
export const OpenOverChatContext = createContext<((path: string) => void) | null>(null);

/** Opens the page of a security or an article: over the chat when that is the page underneath, else in its place. */
export function useOpenOverChat(): (path: string) => void {
  const openOverChat = useContext(OpenOverChatContext);
  const navigate = useNavigate();
  return useCallback(
    (path) => {
      if (openOverChat) openOverChat(path);
      else void navigate(path);
    },
    [openOverChat, navigate],
  );
}

/** Opens a security that was recognised in a text; anything else does nothing. */
export function useOpenNerStock(): (target: unknown) => void {
  const openOverChat = useOpenOverChat();
  return useCallback(
    (value) => {
      const target = parseNerTarget(value);
      if (!target || tryOpenNativeStockDetail({ code: target.id })) return;
      openOverChat(`/assets/stock/${encodeURIComponent(target.id)}`);
    },
    [openOverChat],
  );
}
