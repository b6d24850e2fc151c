import { useEffect } from 'react';
import { useAccountScope } from '~/app/net/useAccountScope';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { HoldingsPane } from './HoldingsPane';

/** The reader's portfolios: what they hold, and what it is worth. */
export function HoldingsTab({ active = true }: { active?: boolean }) {
  const { scope } = useAccountScope();
  useEffect(() => {
    if (active) trackAssetsEvent('portfolio.page-view');
  }, [active]);
  // Nothing here outlives its owner.
  return <HoldingsPane key={scope.epoch} isActive={active} />;
}
