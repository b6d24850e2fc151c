/*
 * Starts chats and tasks around a skill: using one, creating one, editing one or scheduling one.
 * The three chat paths first set up a new session in the store and then open the route, so the
 * chat finds its mode and skill ready. Scheduling touches no session and hands the skill over in
 * the router's state.
 */
import type { NavigateFunction } from 'react-router';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { normalizeSkillMeta, skillChatLink } from '~/chat/engine/conversation/skillChatLink';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { startNewSession } from '~/chat/session/startNewSession';
import { editSkillInChat } from './editSkillInChat';
import type { Skill } from './skillRecords';
import { skillName } from './skillTexts';

/** Opens the chat with the skill chosen; a prompt waits in the message box. */
export function navigateToSkill(skill: Skill, navigate: NavigateFunction, pendingPrompt = ''): void {
  const meta = normalizeSkillMeta(skill);
  startNewSession({ targetChatMode: FLOW_TYPE_MAP.AGENT, selectedSkills: [meta], pendingPrompt });
  // Replaces the current history entry, so going back doesn't return to the page on which the
  // skill was chosen.
  const navigateOptions = { replace: true };
  openChatWithHandoff({
    path: skillChatLink(skill),
    navigate: (...to) => void navigate(...to),
    navigateOptions,
  });
}

/**
 * An undefined replace, as createSkillInChat may pass on, falls back to false and adds a history
 * entry.
 */
const openChat = (path: string, navigate: NavigateFunction, replace = false) =>
  openChatWithHandoff({ path, navigate: (to) => void navigate(to, { replace }) });

/** True when another page of the phone has the chat. */
export function createSkillInChat(navigate: NavigateFunction, replace?: boolean): boolean {
  startNewSession({ targetChatMode: FLOW_TYPE_MAP.CREATE_SKILL });
  appStore.dispatch(a2aActions.setSessionMode('CREATE_SKILL'));
  return openChat('/zoltGPT/true?focus=1', navigate, replace);
}

export function navigateToSkillEdit(skill: Skill, navigate: NavigateFunction): void {
  editSkillInChat(skill);
  openChat('/zoltGPT/true', navigate);
}

/** The task centre opens its wizard with the skill. */
export function scheduleSkill(skill: Skill, navigate: NavigateFunction, isEnglish: boolean): void {
  // Carries a plain name in the given language, which is the skill's id when it has no name.
  const presetSkill = {
    createType: 'skill',
    selectedSkillId: skill.skillId,
    selectedSkillName: skillName(skill, isEnglish),
  };
  void navigate('/scheduledTasks?create=1', { state: { openCreateWizard: true, presetSkill } });
}
