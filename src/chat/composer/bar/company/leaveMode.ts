/*
 * Changes the store when a skill or the whole mode is removed from the composer.
 */
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { filterReasoningSkills } from '~/chat/session/sessionModes';
import { setPartner } from '../../pickers/modes/setPartner';

const { dispatch, getState } = appStore;

export function removeSkill(skillId: string): void {
  const skills = filterReasoningSkills(getState().a2a.selectedSkills);
  dispatch(a2aActions.setSelectedSkills(skills.filter((skill) => skill.skillId !== skillId)));
}

/** Back to quick answers; after deep research the chosen skills go on in agent mode. */
export function leaveMode(): void {
  // Read before the first dispatch, since the steps below overwrite these values.
  const { activeSubAgent, orvexConfigs, selectedSkills } = getState().a2a;
  const endsResearch = !activeSubAgent && orvexConfigs.chatMode === FLOW_TYPE_MAP.REASON;
  // Research with two skills that pass the filter keeps both and becomes AGENT; if none passes, it
  // ends in DEFAULT. With an expert active, nothing is kept, even in REASON.
  const kept = endsResearch ? filterReasoningSkills(selectedSkills) : [];
  dispatch(a2aActions.clearEditingSkill());
  dispatch(a2aActions.setSelectedSkills(kept));
  if (!endsResearch) setPartner();
  const isAgent = kept.length > 0;
  dispatch(a2aActions.setOrvexConfigs({ chatMode: isAgent ? FLOW_TYPE_MAP.AGENT : FLOW_TYPE_MAP.DEFAULT }));
  dispatch(a2aActions.setSessionMode(isAgent ? 'AGENT' : 'DEFAULT'));
}
