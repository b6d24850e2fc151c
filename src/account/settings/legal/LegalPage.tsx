import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { AccountPage } from '../../AccountPage';
import type { LegalTexts } from './LegalTexts';
import './LegalPage.css';

const TITLES: Record<keyof LegalTexts, string> = {
  user: 'MyAccountUserAgreement',
  privacy: 'MySettingsPrivacyPolicy',
  paid: 'RechargeAgreementLink',
};

const load = (language: string): Promise<LegalTexts> =>
  language === 'en-US'
    ? import('./legalTextsEn').then((m) => m.legalTextsEn)
    : import('./legalTextsZh').then((m) => m.legalTextsZh);

/** What users agree to; the last part of the address says which text. */
export function LegalPage() {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const name = useLocation().pathname.replace(/^.*\/(?=.)|\/$/g, '') as keyof LegalTexts;
  const texts = useLoad(`legal ${language}`, () => load(language));
  return (
    <AccountPage title={t(TITLES[name])} name="legal">
      {texts.data ? (
        <article className="legal-text">
          {texts.data[name].map(([heading, text]) => (
            <section key={heading}>
              <h2>{heading}</h2>
              <p>{text}</p>
            </section>
          ))}
        </article>
      ) : (
        <LoadState of={texts} />
      )}
    </AccountPage>
  );
}
