import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { PageHero } from '../PageHero';
import { ManageItems } from './ManageItems';
import { findPlan, planNameKey } from './membershipPlans';
import { subscriptionDate } from './subscriptionDate';
import type { SubscriptionState } from './subscriptionState';
import './ManageView.css';

/** The membership as it stands, and the ways to change it. */
export function ManageView({ state }: { state: SubscriptionState }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const navigate = useNavigate();
  const { planId, renewStatus, currentPeriodEnd, nextDeductTime } = state;
  const isRenewed = renewStatus === 'ON';
  const go = (step: string) => () => void navigate(`/personalCenter/subscription${step}`);
  return (
    <>
      <PageHero title={t('SubscriptionManageTitle')} text={t('SubscriptionManageSubtitle')} />
      <Card className="subscription-manage">
        <header className="subscription-manage__plan">
          <p>
            {t('SubscriptionManagePlan')}
            <strong>{t(planNameKey(findPlan(planId)))}</strong>
          </p>
          <span className={isRenewed ? undefined : 'is-muted'}>
            {t(isRenewed ? 'SubscriptionManageOpen' : 'SubscriptionManageClosed')}
          </span>
        </header>
        <ManageItems
          items={[
            [
              t('SubscriptionManageRenewStatus'),
              t(isRenewed ? 'SubscriptionStatusActive' : 'SubscriptionStatusCancelled'),
            ],
            [t('SubscriptionManageExpiry'), subscriptionDate(currentPeriodEnd, language)],
            [t('SubscriptionManageNextDeduct'), subscriptionDate(isRenewed ? nextDeductTime : '', language)],
            [t('SubscriptionManagePaymentChannel'), t('SubscriptionManagePaymentValue')],
          ]}
        />
      </Card>
      <div className="subscription-buttons">
        <Button kind="filled" onClick={go('')}>
          {t('SubscriptionManageUpgrade')}
        </Button>
        <Button onClick={go('/agreement')}>{t('SubscriptionManageAgreement')}</Button>
        {isRenewed && (
          <Button kind="dangerous" onClick={go('/cancel')}>
            {t('SubscriptionCancelAutoRenewLink')}
          </Button>
        )}
      </div>
    </>
  );
}
