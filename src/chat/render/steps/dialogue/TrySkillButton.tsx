/*
 * Offers to try a skill once this answer has stored one. The button depends on the last storing
 * call in the answer and follows it as the answer changes.
 */
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import type { SkillTaps } from '~/chat/engine/item/useAnswerEvents';
import { type AnswerStateRef, useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { Icon } from '~/ui/icons/Icon';
import { stringOf } from '../readJson';
import './dialogue.css';
import { findStoringCall } from './findStoringCall';

interface TrySkillButtonProps extends Partial<Pick<SkillTaps, 'onNewSkill'>> {
  answer: AnswerStateRef;
}

/** Begins a conversation with the skill that this answer has just made. */
export function TrySkillButton({ answer, onNewSkill }: TrySkillButtonProps) {
  const { t } = useTranslation();
  // Only the last storing call counts: if an upload succeeds and a later update fails, the result
  // is that of the update, and the button goes.
  const result = recordOf(useAnswerPart(answer, findStoringCall)?.properties?.result);
  const skillId = stringOf(result.skill_id);
  if (!onNewSkill || !result.success || !skillId) return null;

  // The skill is put together at the tap; setTimeout passes it to onNewSkill as its argument in a
  // later turn of the event loop.
  const startWithSkill = () => {
    const skill = {
      skillId,
      nameCn: stringOf(result.skill_name_cn),
      nameEn: stringOf(result.skill_name_en),
    };
    // It takes this button away: let its tap end before.
    setTimeout(onNewSkill, 0, skill);
  };
  return (
    <button type="button" className="tool-try-skill-btn" onClick={startWithSkill}>
      <Icon name="skill" className="tool-try-skill-btn-icon" />
      <span className="name">{t('try_now')}</span>
    </button>
  );
}
