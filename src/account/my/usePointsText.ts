import { useCallback, useEffect, useState } from 'react';
import { useLatest } from '~/app/net/useLatest';
import { fetchPointsBalance } from '~/chat/engine/conversation/pointsBalance';
import { useReturn } from '~/ui/useReturn';

/** The balance as it is now. A failure leaves what was last known. */
export function usePointsText(): string {
  const [text, setText] = useState('--');
  const latest = useLatest();
  const refresh = useCallback(async () => {
    const isLatest = latest();
    const points = await fetchPointsBalance({ force: true });
    if (points !== null && isLatest()) setText(points.toLocaleString());
  }, [latest]);
  useEffect(() => void refresh(), [refresh]);
  useReturn(refresh);
  return text;
}
