import { useEffect, useRef, useState } from 'react';
import { usePaneActivity } from '~/market/data/panes/usePaneActivity';
import { type Leaders, leaderLookup } from './boardLeaders';
import type { UsBoard } from './usRows';

const NONE: Leaders = new Map();

/** The strongest member of each board, by the board's code. */
export function useBoardLeaders(boards: readonly UsBoard[]): Leaders {
  const [leaders, setLeaders] = useState(NONE);
  const isActive = usePaneActivity();
  const lookup = useRef<ReturnType<typeof leaderLookup>>(undefined);
  useEffect(() => {
    if (!isActive) return undefined;
    const running = leaderLookup(setLeaders);
    lookup.current = running;
    return () => running.end();
  }, [isActive]);
  useEffect(() => {
    if (isActive) lookup.current?.follow(boards);
  }, [boards, isActive]);
  return leaders;
}
