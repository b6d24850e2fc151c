import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import { tryOpenNativeStockDetail } from '~/app/host/navigation/tryOpenNativeStockDetail';
import { assetsActions, type StockDetailSourceContext } from '~/chat/engine/store/assetsSlice';
import { useOpenOverChat } from '~/ui/useOpenNerStock';
import { normalizeCode } from '../quotes/quoteCells';

/** The list that a security is opened from; the reader can page through it. */
export type SecuritySource = Pick<
  StockDetailSourceContext,
  'sourceType' | 'sourceId' | 'sourceName' | 'items'
>;

/**
 * Opens a security in the host's own page, else in the application's. Mere codes are for the host to page through; only
 * a source is remembered as the list that the reader came from.
 */
export function useOpenSecurity(): (zoltCode: string, from?: SecuritySource | readonly string[]) => void {
  const dispatch = useDispatch();
  const openOverChat = useOpenOverChat();
  return useCallback(
    (zoltCode, from) => {
      const code = normalizeCode(zoltCode);
      if (!code) return;
      const source = from && 'items' in from ? from : undefined;
      const items =
        source?.items.map(({ code: other, name }) => ({ code: normalizeCode(other), name })) ?? [];
      const codes = from && !('items' in from) ? from.map(normalizeCode) : items.map((item) => item.code);
      const index = codes.indexOf(code);
      if (source) {
        dispatch(
          assetsActions.setStockDetailSourceContext({
            ...source,
            items,
            currentIndex: index,
            total: items.length,
            enteredAt: new Date().toISOString(),
          }),
        );
      }
      // Of a list without this code the host would open the first one.
      const list = index >= 0 ? { codes, index } : {};
      if (!tryOpenNativeStockDetail({ code, ...list }))
        openOverChat(`/assets/stock/${encodeURIComponent(code)}`);
    },
    [dispatch, openOverChat],
  );
}
