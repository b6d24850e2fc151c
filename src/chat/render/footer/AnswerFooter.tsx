import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { type AnswerRendererProps, useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { AnswerActions } from './AnswerActions';
import './AnswerFooter.css';
import { answerText } from './AnswerRecord';

/** Not followed: an answer never moves to another route. */
const isSharePreview = () => /^#\/SharePreview\b/i.test(window.location.hash);

/** Under each answer: the reminder that a machine wrote it, and what one can do with it. */
export function AnswerFooter({
  _state,
  _questionInfo = {},
}: Pick<AnswerRendererProps, '_state' | '_questionInfo'>) {
  const { t } = useTranslation();
  const answer = useAnswerPart(_state, answerText);
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const { question = '', taskId = '', completedAt, itemContextId, resourceRepoId } = _questionInfo;
  // Work agents look their files up under a repository, which is no conversation.
  const topicId = (!resourceRepoId && itemContextId) || contextId;

  return (
    <div className="orvex-answer-footer-box">
      <p>{t('RiskRemind')}</p>
      {!isSharePreview() && (
        <AnswerActions
          key={`${topicId}:${taskId}`}
          record={{ question, answer, taskId, topicId }}
          completedAt={completedAt}
        />
      )}
    </div>
  );
}
