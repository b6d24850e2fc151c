import { translate } from '~/i18n/translate';
import './GainLines.css';
import { formatCount } from './rechargeWords';

/** "充值后可获得 50,000 积分" */
export const GainLine = ({ points }: { points: number }) => (
  <p className="orvex-recharge-gain">
    <span>{translate('RechargeGainPrefix')}</span>
    <strong>{formatCount(points)}</strong>
    <span>{translate('RechargeGainSuffix')}</span>
  </p>
);

/** What the first recharge brings beside, and both together. */
export const BonusLine = ({ points, bonus }: { points: number; bonus: number }) => (
  <p className="orvex-recharge-gain">
    <span className="orvex-recharge-gain__chip">
      {`+ ${formatCount(bonus)} ${translate('RechargeFirstBonusReward')}`}
    </span>
    <span>
      {`${translate('RechargeFirstBonusTotal')} ${formatCount(points + bonus)} ${translate('RechargeGainSuffix')}`}
    </span>
  </p>
);
