/*
 * Shows a card for the National Day offer while useNationalDay says so, and nothing otherwise. The
 * wording comes from translations, but the amounts are set here and put into them.
 */
import { Trans, useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { AccountIconSet } from '../my/AccountIconSet';
import './NationalDayOffer.css';
import { useNationalDay } from './useNationalDay';

const { GiftIcon, InfoIcon, SparklesIcon } = AccountIconSet;

/**
 * Each name is part of several keys, as in growthPlanNationalDayBonusTitle. The count replaces a
 * placeholder in the translated sentence, whose `amount` tag becomes bold. It is a ready-made
 * text, so its commas are the same in every language.
 */
const STAGES = [
  { name: 'Bonus', count: '1,000', hasNote: true },
  { name: 'Rebate', count: '100,000', hasNote: false },
] as const;

/** Tells of an offer of a few days. */
export function NationalDayOffer() {
  const { t } = useTranslation();
  // Stands behind the other hook, so both run on each render; a hook added below this return would
  // break their order.
  if (!useNationalDay()) return null;
  return (
    <Card className="national-day">
      <p className="national-day__pill">
        <SparklesIcon />
        {t('growthPlanNationalDayKicker')}
      </p>
      <h2>{t('growthPlanNationalDayTitle')}</h2>
      <p>{t('growthPlanNationalDayIntro')}</p>
      <p className="national-day__pill national-day__pill--cap">
        <GiftIcon />
        {t('growthPlanNationalDayCap')}
      </p>
      {STAGES.map(({ name, count, hasNote }) => (
        <section key={name} className="national-day__stage">
          <p className="national-day__when">
            <strong>{t(`growthPlanNationalDay${name}Badge`)}</strong>
            {t(`growthPlanNationalDay${name}Date`)}
          </p>
          <h3>{t(`growthPlanNationalDay${name}Title`)}</h3>
          <p>
            <Trans
              i18nKey={`growthPlanNationalDay${name}Before`}
              values={{ count }}
              components={{ amount: <strong /> }}
            />
          </p>
          {hasNote && (
            <p className="national-day__note">
              <InfoIcon />
              {t('growthPlanNationalDayBonusExpiryNote')}
            </p>
          )}
        </section>
      ))}
      <h3>{t('growthPlanNationalDayRulesTitle')}</h3>
      <p className="national-day__rules">{t('growthPlanNationalDayRules')}</p>
    </Card>
  );
}
