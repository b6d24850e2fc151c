import { useLayoutEffect } from 'react';
import { useLocation } from 'react-router';
import { isFloatingAssistant } from '~/app/host/isFloatingAssistant';

/** Only the chat offers the page's own entry for questions; the floating assistant always does. */
export function shouldHidePageQa(path: string, isFloating: boolean): boolean {
  if (isFloating) return false;
  return !/^(\/|\/zoltGPT(\/.*)?|\/assets\/chat\/hot-topics)$/.test(path.replace(/\/+$/, '') || '/');
}

const FULL_HEIGHT_PAGE = /^\/assets\/(stock|hot-topic)\/[^/]+\/?$/;

/** Marks the document for the style sheets of the question entry and of the pages below it. */
export function PageQaVisibility() {
  const { pathname } = useLocation();
  const hide = shouldHidePageQa(pathname, isFloatingAssistant());
  const isFullHeight = hide && FULL_HEIGHT_PAGE.test(pathname);
  useLayoutEffect(() => {
    const { classList } = document.documentElement;
    classList.toggle('orvex-hide-page-qa', hide);
    classList.toggle('orvex-assets-detail-full-height', isFullHeight);
    return () => classList.remove('orvex-hide-page-qa', 'orvex-assets-detail-full-height');
  }, [hide, isFullHeight]);
  return null;
}
