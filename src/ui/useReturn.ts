import { useEffect, useEffectEvent } from 'react';
import { watchReturn } from '~/app/host/page/watchReturn';

/** Calls `onReturn` when the reader is back at the page: once, however many events tell of it. */
export function useReturn(onReturn: () => unknown): void {
  const tell = useEffectEvent(() => void onReturn());
  useEffect(() => watchReturn(() => tell()), []);
}
