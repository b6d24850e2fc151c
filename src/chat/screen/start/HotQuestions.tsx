import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { fetchHomeHotWords, hotWordQuestion, readCachedHomeHotWords } from '~/tasks/onboarding/homeGuideApi';
import { OnboardingIcon } from '~/tasks/onboarding/OnboardingIcon';
import { showToast } from '~/ui/showToast';

const PAGE_SIZE = 3;

/** What others ask today, three at a time. Each keeps its height, so that nothing moves when the texts arrive. */
export function HotQuestions({ onPick }: { onPick?: (question: string) => void }) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const [asked, ask] = useState({ page: 1 });
  const [answered, setAnswered] = useState<object>();
  const [shown, setShown] = useState(() => ({ page: 0, ...readCachedHomeHotWords() }));
  const isLoading = answered !== asked;

  useEffect(() => {
    let isOver = false;
    const load = async () => {
      try {
        const found = await fetchHomeHotWords(asked.page, PAGE_SIZE);
        if (!isOver) setShown({ page: asked.page, ...found });
      } catch {
        if (!isOver) void showToast(t('newHomeHotWordsLoadFailed'), { duration: 1500 });
      }
      if (!isOver) setAnswered(asked);
    };
    void load();
    return () => {
      isOver = true;
    };
    // Another language needs no other questions.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [asked]);

  const { data, page, total } = shown;
  const questions = data
    .slice(0, PAGE_SIZE)
    .map((word) => hotWordQuestion(word, isEnglish))
    .filter(Boolean);
  const shuffle = () => ask({ page: page > 0 && PAGE_SIZE * page < total ? page + 1 : 1 });

  return (
    <>
      <section
        className="orvex-home-recommendations"
        aria-label={t('newHomeHotWordsTitle')}
        aria-busy={isLoading}
      >
        <h2 aria-hidden>{t('newHomeHotWordsTitle')}</h2>
        {questions.map((question, index) => (
          <button
            key={`${page} ${index}`}
            type="button"
            className="orvex-home-question-bubble"
            onClick={() => onPick?.(question)}
          >
            <span className="orvex-home-question-text">{question}</span>
          </button>
        ))}
        {isLoading &&
          !questions.length &&
          Array.from({ length: PAGE_SIZE }, (_, index) => (
            <span key={index} className="orvex-home-question-bubble orvex-welcome-placeholder" />
          ))}
      </section>
      <div className="orvex-home-shuffle-row">
        <button type="button" disabled={isLoading} onClick={shuffle}>
          <OnboardingIcon name="refresh" size={16} />
          {t('newHomeShuffle')}
        </button>
      </div>
    </>
  );
}
