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

const namesOf = (skills: readonly { skillId?: string }[]) => skills.map(({ skillId }) => skillId).join();

/** Nobody has chosen anything for the composer yet. */
function isPristine(former: string): boolean {
  const { qaList, orvexConfigs, selectedSkills, activeSubAgent, editingSkill, pendingPrompt } =
    appStore.getState().a2a;
  const usual = chatModeForConversationMode(former);
  const isChosen =
    orvexConfigs.chatMode !== usual.chatMode || namesOf(selectedSkills) !== namesOf(usual.selectedSkills);
  return qaList.length === 0 && !isChosen && !activeSubAgent && !editingSkill && !pendingPrompt;
}

/**
 * Puts an untouched composer into the mode that the user prefers, as it was known last and then as it is. Whatever
 * somebody has chosen meanwhile stays.
 */
export async function applyDefaultMode(former: string = FLOW_TYPE_MAP.DEFAULT): Promise<void> {
  const { dispatch, getState } = appStore;
  if (!isPristine(former)) return;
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
