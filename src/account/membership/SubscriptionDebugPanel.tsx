import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { MEMBERSHIP_PLANS, planNameKey } from './membershipPlans';
import './SubscriptionDebugPanel.css';
import {
  getSubscriptionDebugConfig,
  setSubscriptionDebugConfig,
  type SubscriptionDebugConfig,
  subscriptionDebugUpdatedEvent,
} from './subscriptionSimulator';
import type { SubscriptionStatus } from './subscriptionState';

const FLAGS: [name: 'enabled' | 'loggedIn' | 'firstMonth' | 'discount', key: string][] = [
  ['enabled', 'SubscriptionDebugEnable'],
  ['loggedIn', 'SubscriptionDebugLoggedIn'],
  ['firstMonth', 'SubscriptionDebugFirstMonth'],
  ['discount', 'SubscriptionDebugDiscount'],
];

const STATUSES: [status: SubscriptionStatus, key: string][] = [
  ['NOT_SUBSCRIBED', 'SubscriptionDebugStatusNotSubscribed'],
  ['ACTIVE', 'SubscriptionDebugStatusActive'],
  ['CANCELLED_RENEW_ON_EXPIRE', 'SubscriptionDebugStatusCancelled'],
  ['EXPIRED', 'SubscriptionDebugStatusExpired'],
];

/** Lets testers see the screens with any membership. */
export function SubscriptionDebugPanel() {
  const { t } = useTranslation();
  const [config, setConfig] = useState(getSubscriptionDebugConfig);
  useEffect(() => {
    const read = () => setConfig(getSubscriptionDebugConfig());
    window.addEventListener(subscriptionDebugUpdatedEvent, read);
    return () => window.removeEventListener(subscriptionDebugUpdatedEvent, read);
  }, []);
  const change = (patch: Partial<SubscriptionDebugConfig>) =>
    setSubscriptionDebugConfig({ ...config, ...patch });
  return (
    <Card className={`subscription-debug${config.enabled ? '' : ' is-disabled'}`}>
      <h2>{t('SubscriptionDebugTitle')}</h2>
      {FLAGS.map(([name, key]) => (
        <label key={name}>
          <input
            type="checkbox"
            checked={config[name]}
            disabled={name === 'firstMonth' && !config.loggedIn}
            onChange={({ target }) => change({ [name]: target.checked })}
          />
          {t(key)}
        </label>
      ))}
      <p>{t('SubscriptionDebugStatus')}</p>
      {STATUSES.map(([subscriptionStatus, key]) => (
        <Button
          key={key}
          isSmall
          kind={subscriptionStatus === config.subscriptionStatus ? 'filled' : 'plain'}
          onClick={() => change({ subscriptionStatus })}
        >
          {t(key)}
        </Button>
      ))}
      <p>{t('SubscriptionDebugPlan')}</p>
      {MEMBERSHIP_PLANS.map((plan) => (
        <Button
          key={plan.id}
          isSmall
          kind={config.loggedIn && plan.id === config.planId ? 'filled' : 'plain'}
          disabled={!config.loggedIn}
          onClick={() => change({ planId: plan.id })}
        >
          {t(planNameKey(plan))}
        </Button>
      ))}
    </Card>
  );
}
