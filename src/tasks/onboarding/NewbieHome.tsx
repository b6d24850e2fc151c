/*
 * Lists hot words as buttons, each of which hands a ready question to the caller. Words, paging
 * and the loading state come from useHotWords; this component picks the language and decides what
 * to draw. The refresh button appears only when there are more words than fit on one page.
 */
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { hotWordQuestion } from './homeGuideApi';
import './onboarding.css';
import type { LocaleKey } from './onboardingApi';
import { OnboardingIntro } from './OnboardingIntro';
import { HOT_WORDS_PER_PAGE, useHotWords } from './useHotWords';

interface NewbieHomeProps {
  localeKey: LocaleKey;
  onTemplateClick: (question: string) => void;
}

/** The other guide for newcomers: what is in the news today, as questions to begin with. */
export function NewbieHome({ localeKey, onTemplateClick }: NewbieHomeProps) {
  const { t } = useTranslation();
  // Placeholders need both loading and an empty list. Words still held during a reload stay on
  // screen, and only the refresh button is disabled.
  const { words, total, isLoading, showNext } = useHotWords();
  const isEnglish = localeKey === 'EN';
  // The other language fills a gap: in English, an empty en with zh '金价' gives '金价'. If both are
  // undefined, the result is an empty string.
  const inLanguage = (zh = '', en = '') => (isEnglish ? en || zh : zh || en);
  return (
    <section className="orvex-onboarding-modal orvex-newbie-home" aria-busy={isLoading}>
      <OnboardingIntro />
      <div className="orvex-onboarding-head">
        <h2>{t('onboarding.pick')}</h2>
        {total > HOT_WORDS_PER_PAGE && (
          <IconButton
            icon="refresh"
            label={t('onboarding.refresh')}
            disabled={isLoading}
            onClick={showNext}
          />
        )}
      </div>
      {isLoading &&
        !words.length &&
        [1, 2, 3].map((row) => <span key={row} className="orvex-onboarding-work orvex-onboarding-wait" />)}
      {!isLoading && !words.length && <p className="orvex-onboarding-status">{t('onboarding.pick')}</p>}
      {words.map((word, index) => {
        const headline = inLanguage(word.coreKeyword, word.enCoreKeyword);
        const title = inLanguage(word.title, word.enTitle);
        // When this comes out empty, the button is still drawn but pressing it does nothing.
        const question = hotWordQuestion(word, isEnglish);
        return (
          <button
            key={index}
            type="button"
            className="orvex-onboarding-work"
            onClick={() => question && onTemplateClick(question)}
          >
            <strong title={headline}>{headline}</strong>
            <span title={title}>{title}</span>
          </button>
        );
      })}
    </section>
  );
}
