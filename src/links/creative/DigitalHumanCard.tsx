/*
 * Shows the advisor's digital human card, opens the form that edits it, and tells the parent which
 * profile holds. The loaded profile counts until the form has saved one, which then takes its
 * place. The parent hears nothing while the profile loads, then the profile or null, and again
 * when a save changes it.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type DigitalHumanProfile, getDigitalHumanProfile } from '~/chat/partners/digitalHumanApi';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { LinkClientAvatar } from '../clients/LinkClientAvatar';
import './DigitalHumanCard.css';
import { DigitalHumanForm } from './DigitalHumanForm';

interface DigitalHumanCardProps {
  /** Hears of the card that clients will see: null when there is none, or none that could be read. */
  onProfileChange: (profile: DigitalHumanProfile | null) => void;
}

/** Under which name clients get to know the advisor. */
export function DigitalHumanCard({ onProfileChange }: DigitalHumanCardProps) {
  const { t } = useTranslation();
  const load = useLoad('digital human', getDigitalHumanProfile, { isOnce: true });
  // Goes before the loaded profile, so a save shows at once without another load. It lasts as long
  // as this component: when the parent gives the card a new key, it is gone.
  const [saved, setSaved] = useState<DigitalHumanProfile>();
  const profile = saved ?? load.data;
  const [isEdited, setEdited] = useState(false);

  // The parent may pass a new function with each render; this calls the latest one without making
  // the effect run again.
  const report = useEffectEvent(onProfileChange);
  // A failed load counts as settled, too, so that the parent gets null and doesn't wait for ever.
  const isSettled = load.status !== 'loading';
  useEffect(() => {
    if (isSettled) report(profile ?? null);
  }, [isSettled, profile]);

  return (
    <section className="orvex-link-digital-human-card" aria-label={t('linkDigitalHumanCard')}>
      {profile ? (
        <>
          <LinkClientAvatar url={profile.avatarUrl} name={profile.displayName} />
          <div className="orvex-link-digital-human-card__text">
            <h2>{profile.displayName || t('linkDigitalHumanDefaultName')}</h2>
            <p>{profile.organizationName || t('linkDigitalHumanOrganizationMissing')}</p>
            <p>{profile.phone || t('linkDigitalHumanPhoneMissing')}</p>
          </div>
          <Button isSmall onClick={() => setEdited(true)}>
            {t('linkDigitalHumanEdit')}
          </Button>
          <DigitalHumanForm
            profile={profile}
            visible={isEdited}
            onClose={() => setEdited(false)}
            onSaved={setSaved}
          />
        </>
      ) : (
        <LoadState
          of={load}
          isLine
          waiting={t('linkDigitalHumanLoading')}
          failed={t('linkDigitalHumanLoadFailed')}
          empty={t('linkDigitalHumanEmpty')}
        />
      )}
    </section>
  );
}
