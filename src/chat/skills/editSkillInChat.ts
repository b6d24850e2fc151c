import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import { startNewSession } from '~/chat/session/startNewSession';
import { translate } from '~/i18n/translate';
import type { Skill } from './skillRecords';

/** Begins a conversation in which the user says what to change in the skill. Whoever isn't in the chat goes there next. */
export function editSkillInChat(skill: Skill): void {
  const name = pickLocalized(skill.nameCn, skill.nameEn);
  startNewSession({
    targetChatMode: FLOW_TYPE_MAP.CREATE_SKILL,
    editingSkill: { ...skill },
    pendingPrompt: translate('EditSkillPrompt', { name }),
  });
}
