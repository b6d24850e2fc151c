import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';

/** Files belong to their conversation. When another one opens, words about them would ask for what isn't there. */
export function useLostFile(hasFile: boolean, onLost: () => void): void {
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const before = useRef({ contextId, hasFile });
  const lose = useEffectEvent(onLost);
  useEffect(() => {
    const { current } = before;
    before.current = { contextId, hasFile };
    if (current.contextId !== contextId && current.hasFile && !hasFile) lose();
  }, [contextId, hasFile]);
}
