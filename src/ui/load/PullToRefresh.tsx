import { PullToRefresh as KitPullToRefresh } from 'antd-mobile';
import { type ReactNode, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { Loaded } from './useLoad';

interface PullToRefreshProps {
  /** What `usePages` gave, or the like. */
  of: { status: Loaded<unknown>['status']; refresh: () => void };
  children: ReactNode;
}

/** A list that loads anew when one pulls it down from its beginning. */
export function PullToRefresh({ of: { status, refresh }, children }: PullToRefreshProps) {
  const { t } = useTranslation();
  const finish = useRef<() => void>(undefined);
  useEffect(() => {
    if (status !== 'loading') finish.current?.();
  }, [status]);
  const load = () =>
    new Promise<void>((resolve) => {
      finish.current = resolve;
      refresh();
    });
  // By itself it would say each time that it has worked.
  const outcome = status === 'failed' ? t('Error') : undefined;
  return (
    <KitPullToRefresh onRefresh={load} completeText={outcome}>
      {children}
    </KitPullToRefresh>
  );
}
