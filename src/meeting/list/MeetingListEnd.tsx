import { useEffect, useEffectEvent, useState } from 'react';
import { LoadState } from '~/ui/load/LoadState';
import { whenNear } from '~/ui/whenNear';

/** Far enough for a page to be there when one scrolls to its place. */
const AHEAD_PX = 600;

/** Stands behind the last row while there are more: brings them when one comes near. */
export function MeetingListEnd({ loadMore }: { loadMore: () => Promise<void> }) {
  const [end, setEnd] = useState<HTMLElement | null>(null);
  const [status, setStatus] = useState<'ready' | 'loading' | 'failed'>('ready');
  const load = () => {
    setStatus('loading');
    loadMore().then(
      () => setStatus('ready'),
      () => setStatus('failed'),
    );
  };
  const meet = useEffectEvent(load);
  useEffect(
    () => (end && status === 'ready' ? whenNear(end, AHEAD_PX, () => meet()) : undefined),
    [end, status],
  );
  return (
    <div ref={setEnd}>
      <LoadState of={{ status, retry: load }} isLine />
    </div>
  );
}
