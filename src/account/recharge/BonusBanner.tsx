import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './BonusBanner.css';
import type { FirstRechargeState } from './useRechargeOrders';

/** What the first recharge brings beside, or that it has been. */
export function BonusBanner({ firstRecharge }: { firstRecharge: FirstRechargeState }) {
  const { t } = useTranslation();
  if (firstRecharge === 'unknown')
    return (
      <div className="orvex-recharge-banner is-loading" aria-busy aria-label={t('UpgradePlanLoading')} />
    );
  if (firstRecharge === 'nonFirst')
    return (
      <div className="orvex-recharge-banner is-done">
        <span role="img" aria-label={t('RechargeFirstBonusReward')}>
          <Icon name="check" size={20} />
        </span>
        <p>{t('RechargeFirstBonusDone')}</p>
      </div>
    );
  return (
    <div className="orvex-recharge-banner">
      <p className="orvex-recharge-banner__badge">
        <strong>+10%</strong>
        {t('RechargeFirstBonusOnce')}
      </p>
      <div>
        <h2>{t('RechargeFirstBonusTitle')}</h2>
        <p>{t('RechargeFirstBonusDesc')}</p>
      </div>
    </div>
  );
}
