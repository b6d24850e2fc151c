import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { hotWordQuestion } from '~/tasks/onboarding/homeGuideApi';
import { OnboardingIcon } from '~/tasks/onboarding/OnboardingIcon';
import { useHotWords } from '~/tasks/onboarding/useHotWords';
import { showToast } from '~/ui/showToast';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './start.css';

/** What others ask today, three at a time. Each keeps its height, so that nothing moves when the texts arrive. */
export function HotQuestions({ onPick }: { onPick: (question: string) => void }) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { words, isLoading, showNext } = useHotWords(
    () => void showToast(t('newHomeHotWordsLoadFailed'), { duration: 1500 }),
  );
  const questions = words.map((word) => hotWordQuestion(word, isEnglish)).filter(Boolean);
  return (
    <>
      <section
        className="orvex-home-recommendations"
        aria-label={t('newHomeHotWordsTitle')}
        aria-busy={isLoading}
      >
        <h2 aria-hidden>{t('newHomeHotWordsTitle')}</h2>
        {questions.map((question, position) => (
          <button
            key={position}
            type="button"
            className="orvex-home-question-bubble"
            onClick={() => onPick(question)}
          >
            <span className="orvex-home-question-text">{question}</span>
          </button>
        ))}
        {isLoading &&
          !questions.length &&
          [1, 2, 3].map((row) => (
            <span key={row} className="orvex-home-question-bubble orvex-welcome-placeholder" />
          ))}
      </section>
      <div className="orvex-home-shuffle-row">
        <button type="button" {...pressableWhen(!isLoading, showNext)}>
          <OnboardingIcon name="refresh" size={16} />
          {t('newHomeShuffle')}
        </button>
      </div>
    </>
  );
}
