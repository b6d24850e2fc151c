/*
 * Derives from the store which mode the composer marks as active: the chosen chat mode until the
 * first question, the session's own mode from then on.
 */
import { shallowEqual, useSelector } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import type { SessionMode } from '~/chat/engine/store/A2AState';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { hasAttachment } from './hasAttachment';

/** The mode that the next question is asked in. `isStarted` says so where the questions are another page's. */
export function useComposerMode(isStarted?: boolean) {
  return useSelector(({ a2a }: ConversationState) => {
    const { qaList, sessionMode, selectedSkills, activeSubAgent } = a2a;
    const { chatMode } = a2a.orvexConfigs;
    // An explicit false wins even over a filled `qaList`; the list decides only where nothing was
    // passed.
    const hasBegun = isStarted ?? qaList.length > 0;
    const isActive = (session: SessionMode, mode: string) =>
      hasBegun ? sessionMode === session : chatMode === mode;
    // Before the start, a chosen skill or an expert keeps quick mode unmarked, even while
    // `chatMode` is still DEFAULT.
    const isPlain = hasBegun || (selectedSkills.length === 0 && !activeSubAgent);
    // A new object on each run; `shallowEqual` compares its fields, so other store changes cause
    // no render.
    return {
      chatMode,
      activeSubAgent,
      hasFile: hasAttachment(a2a.chatDoc),
      isQuick: isActive('DEFAULT', FLOW_TYPE_MAP.DEFAULT) && isPlain,
      isAgent: isActive('AGENT', FLOW_TYPE_MAP.AGENT),
      isResearch: isActive('REASON', FLOW_TYPE_MAP.REASON),
    };
  }, shallowEqual);
}
