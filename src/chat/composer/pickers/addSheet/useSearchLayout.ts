import { useEffect } from 'react';

declare global {
  interface Window {
    /** The sheet holds a list to search: the host leaves room for the keyboard. */
    __orvexComposerSearchLayout?: boolean;
  }
}

function tellHost(search: boolean): void {
  window.__orvexComposerSearchLayout = search;
  const { orvexRemake, orvexComposerPage } = window.webkit?.messageHandlers ?? {};
  for (const handler of [orvexRemake, orvexComposerPage])
    handler?.postMessage?.({ action: 'search-layout', search });
}

/** Tells the host, which may draw the sheet, when a list with a search field is open in it. */
export function useSearchLayout(isSearching: boolean): void {
  useEffect(() => tellHost(isSearching), [isSearching]);
  useEffect(() => () => tellHost(false), []);
}
