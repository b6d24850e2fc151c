import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import type { SampleQuestion } from '~/chat/experts/expertRecords';
import './SampleQuestions.css';
import { useQuestionPager } from './useQuestionPager';

interface SampleQuestionsProps {
  questions: readonly SampleQuestion[];
  /** With another one they begin anew. */
  scope: string;
  isBusy: boolean;
  onChoose: (question: string) => void;
}

/** Questions to begin a conversation with an expert, three at a time. */
export function SampleQuestions({ questions, scope, isBusy, onChoose }: SampleQuestionsProps) {
  const { t } = useTranslation();
  const { visible, canPage, nextPage } = useQuestionPager(questions, scope);
  if (questions.length === 0) return null;
  return (
    <section className="orvex-expert-questions">
      <header className="orvex-expert-questions__head">
        <h2>{t('ExpertTryAskingTitle')}</h2>
        {canPage && (
          <button type="button" className="orvex-expert-questions__refresh" onClick={nextPage}>
            <Icon name="refresh" size={14} />
            {t('ExpertRefreshQuestions')}
          </button>
        )}
      </header>
      {visible.map(({ question }) => (
        <button
          key={question}
          type="button"
          className="orvex-expert-questions__question"
          disabled={isBusy}
          onClick={() => onChoose(question)}
        >
          {question}
        </button>
      ))}
    </section>
  );
}
