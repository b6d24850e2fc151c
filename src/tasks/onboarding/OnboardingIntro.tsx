/*
 * Renders a fixed header from translated texts; without props or state, it can stand above
 * different steps of the guide.
 */
import { useTranslation } from 'react-i18next';
import './onboarding.css';

/** The assistant introduces itself to a newcomer. */
export function OnboardingIntro() {
  const { t } = useTranslation();
  return (
    <header className="orvex-onboarding-intro">
      <span className="orvex-onboarding-intro__eyebrow">{t('onboarding.eyebrow')}</span>
      <h1>{t('onboarding.title')}</h1>
      <p>{t('onboarding.copy')}</p>
    </header>
  );
}
