import { memo, useId } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { Icon } from '~/ui/icons/Icon';
import { type MembershipPlan, planNameKey } from '../membershipPlans';
import type { SubscriptionState } from '../subscriptionState';
import './PlanCard.css';
import { planOffer } from './planOffer';

interface PlanCardProps {
  plan: MembershipPlan;
  state: SubscriptionState;
  onSubscribe: (plan: MembershipPlan) => void;
}

/** A plan with its price and all that it brings. */
export const PlanCard = memo(function PlanCard({ plan, state, onSubscribe }: PlanCardProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const nameId = useId();
  const { isCurrent, isLocked, price, listPrice, bonus, credits, renewal } = planOffer(plan, state);
  const isSupreme = plan.id === 'supreme';
  const megaKey = bonus?.isFirstMonth ? 'SubscriptionFirstMonthMega' : 'SubscriptionRenewalMega';
  return (
    <Card className={`plan-card${isSupreme ? ' is-supreme' : ''}${isCurrent ? ' is-current' : ''}`}>
      {isCurrent && <span className="plan-card__current">{t('SubscriptionCurrentPlan')}</span>}
      <header className="plan-card__head">
        <h2 id={nameId}>{t(planNameKey(plan))}</h2>
        {bonus && (
          <span className="plan-card__bonus">
            {t(bonus.isFirstMonth ? 'SubscriptionOnlyFirstMonth' : 'SubscriptionOnlyRenewal')}
            <strong>+{bonus.percent}%</strong>
          </span>
        )}
      </header>
      <p className="plan-card__description">{t(`SubscriptionPlan${plan.planKey}Desc`)}</p>
      {listPrice && (
        <p className="plan-card__coupon">
          {t('SubscriptionInviteCoupon')} <s>¥{listPrice}</s>
        </p>
      )}
      <p className="plan-card__price">
        <strong>¥{price}</strong> {t('UpgradePlanMonthly')}
      </p>
      <div className="plan-card__credits">
        <p>{bonus ? t(megaKey, { percent: bonus.percent }) : t('SubscriptionCreditsPerMonth')}</p>
        <p>
          <strong>{credits}</strong> {t('SubscriptionCreditsUnit')}
        </p>
        {renewal && (
          <p className="plan-card__renewal">
            {t('SubscriptionRenewalMega', { percent: renewal.percent })}
            <br />
            {renewal.credits} {t('SubscriptionCreditsPerMonth')}
          </p>
        )}
      </div>
      <ul>
        {Array.from({ length: plan.featureCount }, (_, index) => (
          <li key={index}>
            <Icon name="check" size={16} />
            {t(`SubscriptionFeature${index + 1}`)}
          </li>
        ))}
      </ul>
      <Button
        kind="filled"
        disabled={isLocked}
        aria-describedby={nameId}
        onClick={() => (isCurrent ? void navigate('/personalCenter/subscription/manage') : onSubscribe(plan))}
      >
        {t(isCurrent ? 'SubscriptionManage' : 'SubscriptionUpgrade')}
      </Button>
      {isCurrent && (
        <button
          type="button"
          className="plan-card__cancel"
          onClick={() => void navigate('/personalCenter/subscription/cancel')}
        >
          {t('SubscriptionCancelAutoRenewLink')}
        </button>
      )}
    </Card>
  );
});
