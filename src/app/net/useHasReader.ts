import { isHostApp } from '~/app/host/hostBridge';
import { canUseAccountScope } from './accountScope';
import { useAccountScope } from './useAccountScope';

/** False in a browser that holds no session: there is nobody whose data a screen could show. */
export function useHasReader(): boolean {
  const { scope } = useAccountScope();
  return isHostApp() || canUseAccountScope(scope);
}
