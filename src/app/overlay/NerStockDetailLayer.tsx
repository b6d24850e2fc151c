import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { type Location, useLocation, useNavigate } from 'react-router';
import { OPEN_NEWS_EVENT } from '~/app/base/links/newsLink';
import { OpenOverChatContext } from '~/ui/useOpenNerStock';
import { useScrollReturn } from './useScrollReturn';
import './NerStockDetailLayer.css';

const CHAT_PATH = /^\/zoltGPT(\/[^/]+)?\/?$/i;
const DETAIL_PATH = /^(\/assets\/stock\/[^/]+|\/news\/original)\/?$/i;
const READING_PATH = /^(\/assets\/stock\/[^/]+)\/(read\/[^/]+|news)\/[^/]+\/?$/i;

interface NerStockDetailLayerProps {
  /** The screens of a place in the history. */
  children: (location: Location) => ReactNode;
  /** The detail page that lies over the chat. */
  renderDetail: (location: Location) => ReactNode;
}

/**
 * Shows a security or an article over the chat page, which stays the same page underneath, with its running answer.
 * What lies over what is told by the keys of the history entries: the same paths also open as pages of their own.
 */
export function NerStockDetailLayer({ children, renderDetail }: NerStockDetailLayerProps) {
  const location = useLocation();
  const navigate = useNavigate();
  const screens = useRef<HTMLDivElement>(null);
  /** The chat page's place in the history, while something lies over it or may come back over it. */
  const [chat, setChat] = useState<Location | null>(null);
  /** The detail page in the layer; a reading page opened from it stays there too. */
  const [shownDetail, setShownDetail] = useState('');

  const { pathname, key, state } = location;
  const readingBase = READING_PATH.exec(pathname)?.[1];
  const isOpenedFromChat = DETAIL_PATH.test(pathname) && state?.nerChatBackgroundKey === chat?.key;
  const isCovered = chat !== null && (isOpenedFromChat || readingBase === shownDetail);
  const detail = isCovered ? (readingBase ?? pathname.replace(/\/$/, '')) : '';
  if (detail !== shownDetail) setShownDetail(detail);

  const isBack = chat !== null && !isCovered && key === chat.key;
  const hasLeft = chat !== null && !isCovered && !isBack;

  const noteScrollPositions = useScrollReturn(screens, { isCovered, isBack, place: location });
  useEffect(() => {
    if (hasLeft) setChat(null);
  }, [hasLeft]);

  const openOverChat = useCallback(
    (path: string) => {
      if (!CHAT_PATH.test(location.pathname)) {
        // What opens from a page over the chat lies over it as well.
        void navigate(path, isCovered ? { state: { nerChatBackgroundKey: chat.key } } : undefined);
        return;
      }
      noteScrollPositions();
      // Closes the keyboard.
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
      setChat(location);
      void navigate(path, { state: { nerChatBackgroundKey: location.key } });
    },
    [location, navigate, noteScrollPositions, isCovered, chat],
  );
  useNewsLinks(openOverChat, pathname);

  return (
    <OpenOverChatContext value={openOverChat}>
      <div
        ref={screens}
        className={`orvex-route-screens${isCovered ? ' is-covered' : ''}`}
        aria-hidden={isCovered || undefined}
        inert={isCovered}
      >
        {children(isCovered ? chat : location)}
      </div>
      {isCovered && <div className="orvex-ner-stock-detail-layer">{renderDetail(location)}</div>}
    </OpenOverChatContext>
  );
}

/** Articles open over the chat too. The page inside the host's sheet leaves them to the page that opened it. */
function useNewsLinks(open: (path: string) => void, pathname: string): void {
  useEffect(() => {
    if (pathname === '/native-composer-add-page') return undefined;
    const handleNews = (event: Event) => {
      const path = String((event as CustomEvent<{ path?: unknown } | null>).detail?.path ?? '');
      if (!path.startsWith('/news/original?')) return;
      event.preventDefault();
      open(path);
    };
    window.addEventListener(OPEN_NEWS_EVENT, handleNews);
    return () => window.removeEventListener(OPEN_NEWS_EVENT, handleNews);
  }, [open, pathname]);
}
