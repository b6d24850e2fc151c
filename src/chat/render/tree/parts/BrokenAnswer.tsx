import { useTranslation } from 'react-i18next';
import type { QuestionInfo } from '../AnswerRenderer';
import { ResetQuestion } from './ResetQuestion';
import '../A2AStateUI.css';

interface BrokenAnswerProps {
  /** By the user; otherwise it has failed. */
  isStopped: boolean;
  /** The reason stands there already. */
  isExplained: boolean;
  onReset?: () => void;
  _questionInfo: QuestionInfo;
}

/** Half an answer may look like a whole one: it says that it isn't, and can be asked for again. */
export function BrokenAnswer({ isStopped, isExplained, ...reset }: BrokenAnswerProps) {
  const { t } = useTranslation();
  return (
    <>
      {!isExplained && (
        <p className={`answer-broken${isStopped ? '' : ' is-failed'}`} role="status">
          {t(isStopped ? 'answerStopped' : 'StreamError')}
        </p>
      )}
      <ResetQuestion {...reset} />
    </>
  );
}
