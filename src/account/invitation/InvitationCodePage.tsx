import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { AccountPage } from '../AccountPage';
import { getReferralLink } from '../service/userApi';
import { useUserProfile } from '../service/useUserProfile';
import './InvitationCodePage.css';
import { ReferralPoster } from './ReferralPoster';
import { resolveInvitationInfo } from './resolveInvitationInfo';

/** So long a button says that it has copied. */
const COPIED_MS = 1500;

function useCopy() {
  const { t } = useTranslation();
  const [copied, setCopied] = useState<{ what: 'code' | 'link' }>();
  useEffect(() => {
    const timer = copied && setTimeout(() => setCopied(undefined), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = (what: 'code' | 'link', value: string) => {
    if (!value) {
      void showToast(t('MyAccountInvitationUnavailable'));
      return;
    }
    if (!copyText(value)) {
      void showToast(t('MyAccountApiKeyCopyFailed'), { icon: 'fail' });
      return;
    }
    setCopied({ what });
    void showToast(t(what === 'code' ? 'MyAccountInvitationCodeCopied' : 'MyAccountInvitationLinkCopied'));
  };
  return { copied: copied?.what, copy };
}

/** What both sides get. Languages put the words together in different places. */
function Rewards() {
  const { t } = useTranslation();
  const amount = (points: string) => <strong className="invitation-card__amount"> {points} </strong>;
  return (
    <>
      <p>
        <strong>{t('MyAccountInvitationDesc1Person')}</strong>
        {t('MyAccountInvitationDesc1Middle')}
        <strong>{t('MyAccountInvitationDesc1Bold')}</strong>
        {t('MyAccountInvitationDesc1Suffix')}
        {amount('500')}
        {t('MyAccountInvitationDescCreditSuffix')}
      </p>
      <p>
        <strong>{t('MyAccountInvitationDesc2Person')}</strong>
        {t('MyAccountInvitationDesc2Prefix')}
        {amount('1,000')}
        {t('MyAccountInvitationDesc2Middle')}
        {amount('200')}
        {t('MyAccountInvitationDesc2Suffix')}
      </p>
    </>
  );
}

function InvitationCard() {
  const { t } = useTranslation();
  const profile = useUserProfile();
  const serviceLink = useLoad('referral link', getReferralLink);
  const { link, code } = resolveInvitationInfo(profile, serviceLink.data);
  const { copied, copy } = useCopy();
  return (
    <Card className="invitation-card">
      <h2>{t('MyAccountInvitationTitle')}</h2>
      <Rewards />
      <button
        type="button"
        className={`invitation-card__code ${copied === 'code' ? 'is-copied' : ''}`}
        onClick={() => copy('code', code)}
      >
        {t('MyAccountInvitationYourCode')}
        <strong>{code || '--'}</strong>
      </button>
      <div className="invitation-card__buttons">
        <Button onClick={() => copy('code', code)}>
          {t(copied === 'code' ? 'MyAccountInvitationCopied' : 'MyAccountInvitationCopyCode')}
        </Button>
        <Button onClick={() => copy('link', link)}>
          {t(copied === 'link' ? 'MyAccountInvitationCopied' : 'MyAccountInvitationCopyLink')}
        </Button>
      </div>
      {link ? (
        <ReferralPoster link={link} />
      ) : (
        <LoadState
          of={{ ...serviceLink, data: undefined }}
          failed={t('MyAccountInvitationUnavailable')}
          empty={t('MyAccountInvitationUnavailable')}
        />
      )}
    </Card>
  );
}

/** Brings others in: by a code, a link or a picture. */
export function InvitationCodePage() {
  const { t } = useTranslation();
  return (
    <AccountPage title={t('MyAccountInvitationCode')} name="invitation">
      <InvitationCard key={useOwnerKey()} />
    </AccountPage>
  );
}
