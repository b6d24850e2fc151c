import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import './AmountOptions.css';
import { formatCount, formatYuan } from './rechargeWords';
import type { RechargeChoice } from './useRechargeChoice';

interface AmountOptionsProps {
  choice: RechargeChoice;
  customField: RefObject<HTMLInputElement | null>;
}

function CustomOption({ choice, customField }: AmountOptionsProps) {
  const { t } = useTranslation();
  const { isCustom, customText, isCustomValid, points } = choice;
  if (!isCustom) {
    return (
      <button type="button" className="orvex-recharge-option is-custom" onClick={choice.chooseCustom}>
        <span className="orvex-recharge-option__amount">
          <Icon name="add" size={16} /> {t('RechargeCustomAmount')}
        </span>
        <span>{t('RechargeCustomPoints')}</span>
      </button>
    );
  }
  return (
    <label className="orvex-recharge-option is-custom is-active">
      {choice.isFirst && <span className="orvex-recharge-option__tag">{t('RechargeFirstBonusTag')}</span>}
      <span className="orvex-recharge-option__amount">
        {t('RechargeAmountUnit')}
        <input
          ref={customField}
          autoFocus
          inputMode="numeric"
          aria-label={t('RechargeCustomAmountInput')}
          value={customText}
          onChange={({ target }) => choice.typeCustom(target.value)}
        />
      </span>
      <span>
        {isCustomValid ? `${formatCount(points)} ${t('RechargePointsUnitShort')}` : t('RechargeCustomHint')}
      </span>
    </label>
  );
}

/** The packs on offer, and an amount of one's own. */
export function AmountOptions({ choice, customField }: AmountOptionsProps) {
  const { t } = useTranslation();
  return (
    <div className="orvex-recharge-options">
      {choice.packs.map((pack) => {
        const isActive = !choice.isCustom && pack === choice.selected;
        return (
          <button
            key={pack.productCode}
            type="button"
            className={`orvex-recharge-option${isActive ? ' is-active' : ''}`}
            aria-pressed={isActive}
            onClick={() => choice.choosePack(pack)}
          >
            {isActive && choice.isFirst && (
              <span className="orvex-recharge-option__tag">{t('RechargeFirstBonusTag')}</span>
            )}
            <span className="orvex-recharge-option__amount">{formatYuan(pack.amount)}</span>
            <span>{`${formatCount(pack.points)} ${t('RechargePointsUnitShort')}`}</span>
          </button>
        );
      })}
      <CustomOption choice={choice} customField={customField} />
    </div>
  );
}
