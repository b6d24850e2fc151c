import { useEffect } from 'react';
import { forgetPointsBalance } from '~/chat/engine/conversation/pointsBalance';
import { clearPointsCache } from './pointsPageCache';

/** For screens on which one gains points: whoever leaves them sees the new ones everywhere. */
export function useForgetPoints(): void {
  useEffect(
    () => () => {
      clearPointsCache();
      forgetPointsBalance();
    },
    [],
  );
}
