/*
 * Puts two things around an answer made by a skill: a star survey, sent through a portal into a
 * slot elsewhere in the page, and a pair of buttons shown only when the loaded skill is of the
 * user's own making. The two are independent, so the survey needs no loaded skill and the buttons
 * need no slot. Whether the task belongs to the conversation in the store decides both the context
 * id of the survey and the way in which editing starts.
 */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { listOf } from '~/app/base/records/read';
import { getLastComponentProps } from '~/chat/engine/protocol/UIState';
import { appStore } from '~/chat/engine/store/store';
import { type AnswerStateRef, type QuestionInfo, useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { Button } from '~/ui/controls/Button';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { editSkillInChat } from '../editSkillInChat';
import { navigateToSkillEdit } from '../openSkillChat';
import { readDespiteChanges } from '../readDespiteChanges';
import { getSkillDetail } from '../skillsApi';
import './SkillFeedbackBlock.css';
import { SkillSurvey } from './SkillSurvey';

interface SkillFeedbackBlockProps {
  taskId: string;
  skillId: string;
  _state: AnswerStateRef | undefined;
  _questionInfo: QuestionInfo;
}

/** The place below the whole answer. */
const findSlot = (taskId: string) =>
  [...document.querySelectorAll<HTMLElement>('.skill-survey-external-slot')].find(
    ({ dataset }) => dataset.taskId === taskId,
  );

/** Of an answer by a skill: how good it was, and the way to change the skill if it is the user's own. */
export function SkillFeedbackBlock({ taskId, skillId, _state, _questionInfo }: SkillFeedbackBlockProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const [slot, setSlot] = useState<HTMLElement>();
  // The slot is looked up in the document, so this waits for an effect, when React has put its
  // elements there. Until then slot is undefined and no portal is made.
  useEffect(() => setSlot(findSlot(taskId)), [taskId]);

  const files = useAnswerPart(
    _state,
    (state) => getLastComponentProps(state, 'A2A.SessionFiles').sessionFiles,
  );
  // The key stays false until the answer has session files, and holds the skill id so that another
  // skill gets a load of its own.
  const { data: skill } = useLoad(listOf(files).length > 0 && `skill ${skillId}`, async (signal) => {
    const { result } = await readDespiteChanges(() => getSkillDetail(skillId), signal);
    return result.data;
  });

  const { qaList, contextId } = appStore.getState().a2a;
  // A chat beside another screen has a conversation of its own.
  const isInChat = qaList.some((item) => item.taskId === taskId);
  const edit = () => {
    if (!skill) return;
    // Both ways begin a new session with the skill in it; navigateToSkillEdit calls
    // editSkillInChat itself and then opens the chat's route as well.
    if (isInChat) editSkillInChat(skill);
    else navigateToSkillEdit(skill, navigate);
  };
  return (
    <>
      {slot &&
        createPortal(
          <SkillSurvey
            taskId={taskId}
            contextId={(isInChat ? contextId : _questionInfo.itemContextId) ?? ''}
          />,
          slot,
        )}
      {skill?.sourceType === 'user' && (
        <div className="skill-feedback-wrap">
          <div className="skill-feedback-tip skill-feedback-tip__actions">
            <Button
              isSmall
              className="skill-feedback-like"
              onClick={() =>
                void showToast(t('FeedbackSubmissionSuccess'), { icon: 'success', duration: 2000 })
              }
            >
              {t('Satisfied')}
            </Button>
            <Button isSmall className="skill-feedback-edit-btn" onClick={edit}>
              {t('EditSkill')}
            </Button>
          </div>
        </div>
      )}
    </>
  );
}
