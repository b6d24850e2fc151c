import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { recordOf } from '~/app/base/records/read';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { type AnswerStateRef, useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { Icon } from '~/ui/icons/Icon';
import { stringOf } from '../readJson';
import './dialogue.css';

/** The last call that stored a skill, whether or not it succeeded. */
function findStoringCall({ children = [] }: UIState) {
  const calls = children.filter(
    (node) =>
      node?.componentName === 'A2A.ToolCall' &&
      ['upload_skill', 'update_skill'].includes(String(node.properties?.name)),
  );
  return calls[calls.length - 1];
}

/** Begins a conversation with the skill that this answer has just made. */
export function TrySkillButton({ answer }: { answer: AnswerStateRef }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const result = recordOf(useAnswerPart(answer, findStoringCall)?.properties?.result);
  const skillId = stringOf(result.skill_id);
  if (!result.success || !skillId) return null;

  const startWithSkill = () => {
    const skill = {
      skillId,
      nameCn: stringOf(result.skill_name_cn),
      nameEn: stringOf(result.skill_name_en),
    };
    // The first step takes this button away: let its tap end before.
    setTimeout(() => {
      dispatch(a2aActions.clearQAList());
      dispatch(a2aActions.setContextId(newId()));
      dispatch(a2aActions.clearChatDoc());
      dispatch(a2aActions.setSelectedSkills([skill]));
      dispatch(a2aActions.setOrvexConfigs({ chatMode: FLOW_TYPE_MAP.CREATE_SKILL }));
      dispatch(a2aActions.setSessionMode(null));
    });
  };
  return (
    <button type="button" className="tool-try-skill-btn" onClick={startWithSkill}>
      <Icon name="skill" className="tool-try-skill-btn-icon" />
      <span className="name">{t('try_now')}</span>
    </button>
  );
}
