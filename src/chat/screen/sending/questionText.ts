import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isDeepResearchSkill } from '~/app/base/conversation/conversationMode';
import { pickLocalized } from '~/app/base/text/pickLocalized';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { stockTagsText } from '~/chat/tags/codec/stockTags';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { translate } from '~/i18n/translate';
import { formatSkillPrefix, getSendSkills } from '~/chat/session/sessionModes';

const nameOf = (skill: SelectedSkill) =>
  isDeepResearchSkill(skill) ? translate('DeepResearch') : pickLocalized(skill.nameCn, skill.nameEn);

/** What the agent is told of the skill that the user is working on. */
function editingHint({ selectedSkills, editingSkill, orvexConfigs }: A2AState): string {
  if (!editingSkill) return '';
  const [selected] = selectedSkills;
  if (selected) return translate('SkillUsingPrompt', { name: nameOf(selected) });
  if (orvexConfigs.chatMode !== FLOW_TYPE_MAP.CREATE_SKILL) return '';
  return translate('EditSkillPrompt', { name: nameOf(editingSkill) });
}

/** The question as the agent reads it: securities first, then skills, then what was typed. */
export function questionText(question: string, state: A2AState): string {
  const hint = editingHint(state);
  // The composer may have been filled with the hint already.
  const prefix = hint ? (question.includes(hint) ? '' : hint) : formatSkillPrefix(getSendSkills(state));
  return stockTagsText(state.selectedSecurities) + prefix + question;
}
