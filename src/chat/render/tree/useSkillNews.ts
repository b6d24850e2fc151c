import { useEffect, useEffectEvent, useRef } from 'react';
import { recordOf, textOf } from '~/app/base/records/read';
import { getAccountScope } from '~/app/net/accountScope';
import { isTaskActive } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { findStoringCall } from '~/chat/render/steps/dialogue/findStoringCall';
import { announceSkillChange } from '~/chat/skills/skillCatalogEvents';

/** Lists of skills hear at once of the one that an answer has stored, as soon as it ends. Earlier answers are no news. */
export function useSkillNews(answer: UIState, taskState = ''): void {
  const isRunning = isTaskActive(taskState);
  const wasRunning = useRef(false);
  const announce = useEffectEvent(() => {
    const { success, skill_id } = recordOf(findStoringCall(answer)?.properties?.result);
    const skillId = textOf(skill_id);
    if (success && skillId) announceSkillChange({ skillId, enabled: true, scope: getAccountScope() });
  });
  useEffect(() => {
    if (wasRunning.current && !isRunning) announce();
    wasRunning.current = isRunning;
  }, [isRunning]);
}
