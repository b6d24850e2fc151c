import { useEffect, useEffectEvent, useState } from 'react';
import type { WorkSocketEvent } from '../records/WorkRecords';
import { useWorkBlocked } from '../scope/workScope';
import { watchProject, type WorkConnectionState } from './watchProject';

interface WorkSocketOptions {
  /** Another value connects anew. */
  retryKey?: number;
  quietFirstOpen?: boolean;
  onEvent?: (event: WorkSocketEvent) => void;
}

/** The line to a project while a screen shows it. */
export function useWorkSocket(
  projectId: string,
  onChange: () => unknown,
  { retryKey = 0, quietFirstOpen = false, onEvent }: WorkSocketOptions = {},
): WorkConnectionState {
  const [state, setState] = useState<WorkConnectionState>('connecting');
  const isBlocked = useWorkBlocked();
  // A screen makes new functions with every drawing; the line stays.
  const tellChange = useEffectEvent(onChange);
  const tellEvent = useEffectEvent((event: WorkSocketEvent) => onEvent?.(event));
  useEffect(() => {
    if (!projectId || isBlocked) return undefined;
    return watchProject(projectId, {
      onState: setState,
      onChange: () => tellChange(),
      onEvent: (event) => tellEvent(event),
      quietFirstOpen,
    });
  }, [projectId, isBlocked, retryKey, quietFirstOpen]);
  return state;
}
