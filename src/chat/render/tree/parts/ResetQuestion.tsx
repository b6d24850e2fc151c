import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { LineIcon } from '~/ui/icons/LineIcon';
import './answerActions.css';

interface ResetQuestionProps {
  onReset?: () => void;
  _questionInfo?: QuestionInfo;
}

/** Asks the question again; only the last one of the conversation can be. */
export function ResetQuestion({ onReset, _questionInfo }: ResetQuestionProps) {
  const { t } = useTranslation();
  if (!onReset || _questionInfo?.isLastQuestion === false) return null;
  return (
    <button type="button" className="a2a-reset-question" onClick={() => onReset()}>
      <LineIcon path="M2.5 12a9.5 9.5 0 1 0 19 0a9.5 9.5 0 1 0-19 0M9 9h6v6H9Z" size={16} />
      {t('AskAgain')}
    </button>
  );
}
