/*
 * Renders fixed explanations of the growth plan from translations: sections of terms, a link to
 * the full rules, and a list of folded questions. The lists below hold only parts of translation
 * keys, so a new entry needs matching texts in the translations.
 */
import { useTranslation } from 'react-i18next';
import { GROWTH_PLAN_RULES } from '~/app/base/settings';
import { openUrlInHost } from '~/app/host/navigation/openInHost';
import { Card } from '~/ui/cards/Card';
import { Fold } from '~/ui/cards/Fold';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import './GrowthPlanInfo.css';

/**
 * Section and row names are joined into keys: 'Intro' with 'Audience' gives
 * growthPlanInfoIntroAudienceTerm and growthPlanInfoIntroAudienceDesc.
 */
const SECTIONS = [
  { name: 'Intro', rows: ['Audience', 'Participation', 'Rewards', 'Credits'] },
  { name: 'Terms', rows: ['Active', 'Streak', 'Makeup', 'Compliance', 'Changes'] },
];

/**
 * Numbers of the translation keys, in the order shown; 13 stands third without renumbering its
 * texts.
 */
const QUESTIONS = [1, 2, 13, 3, 8, 9, 10];

/** What the plan is, its terms, and what is often asked. */
export function GrowthPlanInfo() {
  const { t } = useTranslation();
  return (
    <>
      <Card className="growth-info">
        {SECTIONS.map(({ name, rows }) => (
          <section key={name}>
            <SectionHeader title={t(`growthPlanInfo${name}Title`)} />
            {rows.map((row) => (
              <p key={row}>
                <strong>{t(`growthPlanInfo${name}${row}Term`)}</strong>
                {t(`growthPlanInfo${name}${row}Desc`)}
              </p>
            ))}
          </section>
        ))}
        <section>
          <SectionHeader title={t('growthPlanInfoOtherTitle')} />
          <p>
            {t('growthPlanInfoOtherBeforeLink')}{' '}
            <a
              href={GROWTH_PLAN_RULES}
              onClick={(event) => {
                // Without this the browser would follow the link as well as the host opening it.
                event.preventDefault();
                openUrlInHost(GROWTH_PLAN_RULES, { iswkwebview: 1 });
              }}
            >
              {t('growthPlanInfoOtherLink')}
            </a>
            {t('growthPlanInfoOtherAfterLink')}
          </p>
        </section>
      </Card>
      <Card>
        <SectionHeader title={t('growthPlanFaq')} />
        {QUESTIONS.map((number) => (
          <Fold key={number} title={t(`growthPlanFaqQ${number}`)}>
            {t(`growthPlanFaqA${number}`)}
          </Fold>
        ))}
      </Card>
    </>
  );
}
