import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Card } from '~/ui/cards/Card';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { TextArea } from '~/ui/controls/TextArea';
import { showToast } from '~/ui/showToast';
import { PageHero } from '../PageHero';
import { cancelAutoRenew } from './changeSubscription';
import './CancelView.css';
import { ManageItems } from './ManageItems';
import { findPlan, planNameKey } from './membershipPlans';
import { subscriptionDate } from './subscriptionDate';
import type { SubscriptionState } from './subscriptionState';

const REASONS: [code: string, key: string][] = [
  ['price', 'SubscriptionCancelReasonPrice'],
  ['low_usage', 'SubscriptionCancelReasonLowUsage'],
  ['not_fit', 'SubscriptionCancelReasonNotFit'],
  ['competitor', 'SubscriptionCancelReasonCompetitor'],
  ['mistake', 'SubscriptionCancelReasonMistake'],
  ['other', 'SubscriptionCancelReasonOther'],
];
const REASON_LENGTH = 200;

/** Ends the renewal of a membership, and asks why. */
export function CancelView({ state: { planId, currentPeriodEnd } }: { state: SubscriptionState }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const navigate = useNavigate();
  const [reason, setReason] = useState('');
  const [words, setWords] = useState('');
  const plan = t(planNameKey(findPlan(planId)));

  const cancel = async () => {
    if (!reason) {
      void showToast(t('SubscriptionCancelReasonRequired'));
      return;
    }
    const isSure = await confirm({
      title: t('SubscriptionCancelAutoRenewTitle'),
      content: t('SubscriptionCancelAutoRenewContent', { plan }),
      cancelText: t('Cancel'),
      confirmText: t('SubscriptionCancelSubmit'),
      isDangerous: true,
    });
    if (!isSure) return;
    if (reason === 'other' && !words.trim()) {
      void showToast(t('SubscriptionCancelReasonOtherRequired'));
      return;
    }
    cancelAutoRenew(reason, words.trim());
    void showToast(t('SubscriptionCancelSuccess'), { icon: 'success' });
    void navigate('/personalCenter/subscription/result?status=cancelled');
  };
  return (
    <>
      <PageHero title={t('SubscriptionCancelPageTitle')} text={t('SubscriptionManageSubtitle')} />
      <Card className="subscription-cancel">
        <ManageItems
          items={[
            [t('SubscriptionManagePlan'), plan],
            [t('SubscriptionManageExpiry'), subscriptionDate(currentPeriodEnd, language)],
          ]}
        />
      </Card>
      <Card className="subscription-cancel">
        <h2>{t('SubscriptionCancelImpactTitle')}</h2>
        <ul>
          {[1, 2, 3].map((line) => (
            <li key={line}>{t(`SubscriptionCancelImpactLine${line}`)}</li>
          ))}
        </ul>
      </Card>
      <Card className="subscription-cancel">
        <h2 id="subscription-cancel-reason">{t('SubscriptionCancelReasonTitle')}</h2>
        <div role="radiogroup" aria-labelledby="subscription-cancel-reason">
          {REASONS.map(([code, key]) => (
            <ListRow
              key={code}
              role="radio"
              aria-checked={code === reason}
              isSelected={code === reason}
              title={t(key)}
              onClick={() => setReason(code)}
            />
          ))}
        </div>
        {reason === 'other' && (
          <TextArea
            rows={3}
            maxLength={REASON_LENGTH}
            placeholder={t('SubscriptionCancelReasonPlaceholder')}
            aria-label={t('SubscriptionCancelReasonPlaceholder')}
            value={words}
            onChange={setWords}
          />
        )}
      </Card>
      <div className="subscription-buttons">
        <Button kind="filled" onClick={() => void navigate('/personalCenter/subscription/manage')}>
          {t('SubscriptionCancelKeep')}
        </Button>
        <Button kind="dangerous" onClick={() => void cancel()}>
          {t('SubscriptionCancelSubmit')}
        </Button>
      </div>
    </>
  );
}
