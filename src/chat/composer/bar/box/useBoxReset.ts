import { useEffect, useEffectEvent } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { appStore } from '~/chat/engine/store/store';
import { composerModeKind } from '../../tags/mode/composerModeKind';
import type { ActiveMode } from '../useActiveMode';

/** Another conversation, or another kind of work, begins with a fresh box; what the user has written stays. */
export function useBoxReset({ chatMode, skills, hasTags }: ActiveMode, onReset: () => void): void {
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const kind = composerModeKind(chatMode, !hasTags && skills.length > 0);
  const reset = useEffectEvent(() => {
    const { editingSkill, selectedSkills } = appStore.getState().a2a;
    if (!editingSkill && selectedSkills.length === 0) onReset();
  });
  useEffect(() => reset(), [contextId, kind]);
}
