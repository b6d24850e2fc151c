import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import { useNavigate } from 'react-router';
import { tryOpenNativeStockDetail } from '~/app/host/navigation/tryOpenNativeStockDetail';
import { assetsActions, type StockDetailSourceContext } from '~/chat/engine/store/assetsSlice';
import { normalizeCode } from '../quotes/quoteCells';

/** The list that a security is opened from; the reader can page through it. */
export type SecuritySource = Pick<
  StockDetailSourceContext,
  'sourceType' | 'sourceId' | 'sourceName' | 'items'
>;

/** Opens a security in the host's own page, else in the application's. */
export function useOpenSecurity(): (zoltCode: string, source?: SecuritySource) => void {
  const dispatch = useDispatch();
  const navigate = useNavigate();
  return useCallback(
    (zoltCode, source) => {
      const code = normalizeCode(zoltCode);
      if (!code) return;
      const items =
        source?.items.map(({ code: other, name }) => ({ code: normalizeCode(other), name })) ?? [];
      const currentIndex = items.findIndex((item) => item.code === code);
      if (source) {
        dispatch(
          assetsActions.setStockDetailSourceContext({
            ...source,
            items,
            currentIndex,
            total: items.length,
            enteredAt: new Date().toISOString(),
          }),
        );
      }
      // Of a list without this code the host would open the first one.
      const list = currentIndex >= 0 ? { codes: items.map((item) => item.code), index: currentIndex } : {};
      if (!tryOpenNativeStockDetail({ code, ...list }))
        void navigate(`/assets/stock/${encodeURIComponent(code)}`);
    },
    [dispatch, navigate],
  );
}
