import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { AnswerPart } from '../AnswerPart';
import { isText } from '../readJson';
import { StepText } from '../StepText';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import { TrySkillButton } from './TrySkillButton';
import './dialogue.css';
import { findStoringCall } from './findStoringCall';

/** A list has one line per question; the numbers are the agent's, also where an entry can't be read. */
const QuestionLine = ({ entry, position }: { entry: unknown; position: number }) => {
  const question = isText(entry) ? entry : recordOf(entry).question;
  return question ? (
    <div className="clarify-question-item">
      {position}. {String(question)}
    </div>
  ) : null;
};

/** What the agent wants to know before it goes on. The next question answers it. */
export function ClarifyQuestions(call: ToolCallProps) {
  const { t } = useTranslation();
  const questions = call.args?.questions;
  const footer = <AnswerPart {...call} name="A2A.Feedback" />;
  const hasNewSkill = useAnswerPart(call._state, (answer) => !!findStoringCall(answer));
  // Whether to try the skill is a question to its maker.
  if (hasNewSkill && call._isShareFlag) return footer;
  const isList = Array.isArray(questions);
  if (!questions || (isList && questions.length === 0)) {
    return <div className="text-shimmer">{t('generating_clarify_questions')}</div>;
  }
  return (
    <div className={isList ? 'clarify-questions-list' : undefined}>
      {isList ? (
        questions.map((entry, index) => <QuestionLine key={index} entry={entry} position={index + 1} />)
      ) : (
        <StepText text={String(questions)} _questionInfo={call._questionInfo} />
      )}
      {call.name === 'skill_clarify_tool' && (
        <TrySkillButton answer={call._state} onNewSkill={call.onNewSkill} />
      )}
      {footer}
    </div>
  );
}
