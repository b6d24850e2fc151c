/*
 * Hands the page's one adapter to components through a React context. The provider fetches it in a
 * state initialiser, so the context value stays the same object over re-renders, and both hooks
 * throw when no provider stands above them.
 */
import { createContext, type ReactNode, useContext, useState } from 'react';
import type { HostAdapter } from './HostAdapter';
import { getHostAdapter } from './hostBridge';

interface HostAccess {
  adapter: HostAdapter;
  installProxy: () => void;
}

const HostAdapterContext = createContext<HostAccess | null>(null);

function useHostAccess(caller: string): HostAccess {
  const access = useContext(HostAdapterContext);
  if (!access) throw new Error(`${caller} must be used within a HostAdapterProvider`);
  return access;
}

export const useHostAdapter = (): HostAdapter => useHostAccess('useHostAdapter').adapter;
export const useInstallProxy = (): (() => void) => useHostAccess('useInstallProxy').installProxy;

export function HostAdapterProvider({ children }: { children: ReactNode }) {
  const [access] = useState<HostAccess>(() => {
    const adapter = getHostAdapter();
    // Mounting the provider doesn't install the proxy; that waits until a component calls this.
    return { adapter, installProxy: () => adapter.installShellreqProxy() };
  });
  return <HostAdapterContext value={access}>{children}</HostAdapterContext>;
}
