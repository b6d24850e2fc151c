import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { assetsActions } from '~/chat/engine/store/assetsSlice';

/** Tells every chat about the security on the screen, as long as the page is there. */
export function usePublishedContext(zoltCode: string, name: string, contextBlock: string): void {
  const dispatch = useDispatch();
  useEffect(() => {
    if (!zoltCode) return undefined;
    const context = { zoltCode, name: name || zoltCode, contextBlock };
    window.__orvexFloatingStockContext = context;
    dispatch(assetsActions.setStockDetailContext(context));
    return () => {
      // The next page may have put its own there already.
      if (window.__orvexFloatingStockContext === context) delete window.__orvexFloatingStockContext;
    };
  }, [dispatch, zoltCode, name, contextBlock]);
  useEffect(
    () => () => {
      dispatch(assetsActions.resetStockDetailContext());
    },
    [dispatch, zoltCode],
  );
}
