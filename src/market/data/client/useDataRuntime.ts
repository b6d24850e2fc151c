import { useSyncExternalStore } from 'react';
import { isDataRuntimeAvailable } from './dataClientBridge';
import { followDataRuntime } from './dataRuntime';

/** Whether there is market data to be had. Whoever was too early is drawn again when there is. */
export const useDataRuntime = (): boolean => useSyncExternalStore(followDataRuntime, isDataRuntimeAvailable);
