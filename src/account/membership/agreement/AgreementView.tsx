import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { PageHero } from '../../PageHero';
import type { AgreementDocumentSet } from './AgreementDocument';
import './AgreementView.css';

const load = (language: string): Promise<AgreementDocumentSet> =>
  language === 'en-US'
    ? import('./agreementEn').then((m) => m.agreementEn)
    : import('./agreementZh').then((m) => m.agreementZh);

/** What subscribers agree to. */
export function AgreementView() {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const { data, ...texts } = useLoad(`agreement ${language}`, () => load(language));
  return (
    <>
      <PageHero title={t('SubscriptionAgreementPageTitle')} text={t('SubscriptionAgreementPageSubtitle')} />
      {!data && <LoadState of={texts} />}
      {data && (
        <Card className="subscription-agreement">
          <h2>{t('SubscriptionAgreementPageCardTitle')}</h2>
          <p>{data.disclaimer}</p>
        </Card>
      )}
      {data &&
        [data.membership, data.autoRenew].map(({ title, sections }) => (
          <Card key={title} className="subscription-agreement">
            <h2>{title}</h2>
            {sections.map(([heading, paragraphs], section) => (
              <section key={heading}>
                <h3>{`${section + 1}. ${heading}`}</h3>
                {paragraphs.map((text, paragraph) => (
                  <p key={text}>{`${section + 1}.${paragraph + 1} ${text}`}</p>
                ))}
              </section>
            ))}
          </Card>
        ))}
    </>
  );
}
