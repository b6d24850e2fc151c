import { translate } from '~/i18n/translate';

export const formatCount = (value: number): string => value.toLocaleString();

export const formatYuan = (amount: number): string =>
  `${translate('RechargeAmountUnit')}${formatCount(amount)}`;

export const formatSignedPoints = (points: number): string =>
  `${points >= 0 ? '+' : ''}${formatCount(points)}`;
