/*
 * Applies a chosen skill, security or expert straight to the store, outside of React: the lists
 * are read from the present state, changed and dispatched whole. A skill can move the chat to
 * agent mode and an expert asks for it through switchSessionMode, whereas a security leaves the
 * mode alone.
 */
import { FLOW_TYPE_MAP } from '~/app/base/chatConstants';
import { trackEvent } from '~/app/host/trackingAdapter';
import type { SelectedSecurity } from '~/chat/engine/A2AState';
import { a2aActions } from '~/chat/engine/a2aSlice';
import { pelmoQAconfig } from '~/chat/engine/builtInAgent';
import type { SelectedSkill } from '~/chat/engine/QAItem';
import { appStore } from '~/chat/engine/store';
import { filterReasoningSkills } from '~/chat/screen/session/sessionModes';
import { switchSessionMode } from '~/chat/screen/session/startNewSession';
import { getAppLanguage } from '~/i18n/appLanguage';
import { toExpertAgentConfig } from '~/work/experts/expertRecords';
import type { ExpertEntry } from '../../pickers/experts/defaultAssistant';

const { dispatch, getState } = appStore;

/** Adds an entry, or takes it out when it is there already. */
function toggled<Entry>(list: Entry[], entry: Entry, key: keyof Entry): Entry[] {
  // One pass answers both questions. From [a, b], choosing b leaves one entry, fewer than two, so
  // [a] is returned; choosing c leaves both, so the result is [a, b, c].
  const others = list.filter((one) => one[key] !== entry[key]);
  return others.length < list.length ? others : [...list, entry];
}

/** Skills work in agent mode, deep research and advisors keep theirs. True when the mode has changed. */
export function toggleSkill(skill: SelectedSkill, { keepsMode }: { keepsMode: boolean }): boolean {
  const { selectedSkills, qaContextInfo, orvexConfigs } = getState().a2a;
  // The filter runs before the toggle, so what it leaves out is gone from the store after this
  // write, even when the mode then stays.
  const skills = filterReasoningSkills(selectedSkills);
  dispatch(a2aActions.setSelectedSkills(toggled(skills, skill, 'skillId')));
  // Comes after the dispatch on purpose: the skill is added or taken out also where false is
  // returned.
  if (keepsMode || qaContextInfo.personalAssistant || orvexConfigs.chatMode === FLOW_TYPE_MAP.REASON)
    return false;
  dispatch(a2aActions.setOrvexConfigs({ chatMode: FLOW_TYPE_MAP.AGENT }));
  return true;
}

export function toggleSecurity(security: SelectedSecurity): void {
  const { selectedSecurities } = getState().a2a;
  dispatch(a2aActions.setSelectedSecurities(toggled(selectedSecurities, security, 'code')));
}

/** The expert answers from now on, with the skills that were chosen. */
export function chooseExpert(expert: ExpertEntry): void {
  const { isOrvexDefault, canonicalName, name } = expert;
  dispatch(a2aActions.clearEditingSkill());
  // The default assistant is stored as null and gets the built-in context; another expert gets a
  // context made for the app language.
  dispatch(a2aActions.setActiveSubAgent(isOrvexDefault ? null : canonicalName));
  dispatch(
    a2aActions.setQaContextInfo(
      isOrvexDefault ? pelmoQAconfig : toExpertAgentConfig(expert, getAppLanguage()),
    ),
  );
  // Runs once the expert and the context are in the store. The skills are read anew here, so they
  // are those after the dispatches above.
  switchSessionMode({
    targetSessionMode: 'AGENT',
    targetChatMode: FLOW_TYPE_MAP.AGENT,
    selectedSkills: filterReasoningSkills(getState().a2a.selectedSkills),
  });
  if (!isOrvexDefault) trackEvent('chat.mode.expert.select', { expertName: name || canonicalName });
}
