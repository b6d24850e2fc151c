import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import './answerActions.css';

interface ResetQuestionProps {
  onReset?: () => void;
  _questionInfo?: QuestionInfo;
}

/** Asks the question again; only the last one of the conversation can be. */
export function ResetQuestion({ onReset, _questionInfo }: ResetQuestionProps) {
  const { t } = useTranslation();
  if (_questionInfo?.isLastQuestion === false) return null;
  return (
    <button type="button" className="a2a-reset-question" onClick={() => onReset?.()}>
      <svg viewBox="0 0 16 16" aria-hidden="true" focusable="false">
        <circle cx="8" cy="8" r="6.5" />
        <rect x="5.75" y="5.75" width="4.5" height="4.5" rx="0.8" />
      </svg>
      {t('AskAgain')}
    </button>
  );
}
