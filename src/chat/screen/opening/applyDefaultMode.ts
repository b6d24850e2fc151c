import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import {
  chatModeForConversationMode,
  conversationModeFromProfile,
} from '~/app/base/conversation/conversationMode';
import { fetchPersonalisation, readCachedPersonalisation } from '~/account/service/userPersonalisationCache';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

const readComposer = () => {
  const { qaList, contextId, orvexConfigs, selectedSkills, activeSubAgent } = appStore.getState().a2a;
  return [qaList.length, contextId, orvexConfigs.chatMode, selectedSkills, activeSubAgent];
};

/** Nobody has chosen anything for the composer yet. */
function isPristine(): boolean {
  const { qaList, orvexConfigs, selectedSkills, activeSubAgent, editingSkill, pendingPrompt } =
    appStore.getState().a2a;
  const isChosen = selectedSkills.length > 0 || activeSubAgent || editingSkill || pendingPrompt;
  return qaList.length === 0 && orvexConfigs.chatMode === FLOW_TYPE_MAP.DEFAULT && !isChosen;
}

/**
 * Puts an untouched composer into the mode that the user prefers, as it was known last and then as it is. Whatever
 * somebody has chosen meanwhile stays.
 */
export async function applyDefaultMode(): Promise<void> {
  const { dispatch, getState } = appStore;
  if (!isPristine()) return;
  let untouched = readComposer();
  const apply = (profile: unknown) => {
    const mode = conversationModeFromProfile(profile);
    const isUntouched = readComposer().every((value, position) => value === untouched[position]);
    if (!mode || !isUntouched) return;
    const { chatMode, selectedSkills } = chatModeForConversationMode(mode);
    const { orvexConfigs, selectedSkills: present } = getState().a2a;
    if (chatMode === orvexConfigs.chatMode && selectedSkills[0]?.skillId === present[0]?.skillId) return;
    dispatch(a2aActions.setOrvexConfigs({ chatMode }));
    dispatch(a2aActions.setSelectedSkills(selectedSkills));
    untouched = readComposer();
  };
  apply(readCachedPersonalisation());
  apply(await fetchPersonalisation().catch(() => null));
}
