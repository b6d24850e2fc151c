import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { PageHero } from '../PageHero';
import { useIsInternalUser } from '../service/useIsInternalUser';
import { AmountOptions } from './AmountOptions';
import { BonusBanner } from './BonusBanner';
import { ContactDialog } from './ContactDialog';
import { BonusLine, GainLine } from './GainLines';
import { PayDialog } from './PayDialog';
import { RechargeBills } from './RechargeBills';
import './RechargePage.css';
import { formatYuan } from './rechargeWords';
import { useRechargeChoice } from './useRechargeChoice';
import { useRechargeOrders } from './useRechargeOrders';

/** All of it belongs to one user: another one begins with a page of their own. */
function OwnRecharge() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const isInternal = useIsInternalUser();
  const orders = useRechargeOrders(isInternal);
  const choice = useRechargeChoice(orders.firstRecharge, isInternal);
  const [isAccepted, setAccepted] = useState(false);
  const [isContactOpen, setContactOpen] = useState(false);
  const customField = useRef<HTMLInputElement>(null);
  const { isCustom, customAmount, isCustomValid, points, bonus } = choice;
  const gain = (
    <>
      <GainLine points={points} />
      {bonus > 0 && <BonusLine points={points} bonus={bonus} />}
    </>
  );

  const submitRecharge = async () => {
    if (!isCustom) return void orders.createRechargeOrder(choice.selected);
    if (!isCustomValid) {
      await confirm({
        title: t('RechargeCustomAmountInvalidTitle'),
        content: t('RechargeCustomHint'),
        isNotice: true,
      });
      return customField.current?.focus();
    }
    const isMeant = await confirm({
      title: t('RechargeConfirmTitle'),
      content: (
        <div className="orvex-recharge-summary">
          <p>{t('RechargeConfirmDesc')}</p>
          <p className="orvex-recharge-gain">
            {t('RechargeConfirmAmount')} <strong>{formatYuan(customAmount)}</strong>
          </p>
          {gain}
        </div>
      ),
      cancelText: t('Cancel'),
    });
    if (isMeant) void orders.createRechargeOrder(customAmount);
  };
  const checkPoints = () => void navigate('/personalCenter/point');

  return (
    <div className="orvex-recharge__content">
      <PageHero title={t('RechargePlanTitle')} text={t('RechargePlanSubtitle')} />
      <BonusBanner firstRecharge={orders.firstRecharge} />
      <Card>
        <SectionHeader title={t('RechargeSelectAmount')} />
        <AmountOptions choice={choice} customField={customField} />
        <div className="orvex-recharge-summary" aria-busy={orders.firstRecharge === 'unknown'}>
          {isCustom && (
            <p className="orvex-recharge-gain">
              {t('RechargeCustomTotalAmount')} <strong>{formatYuan(customAmount)}</strong>
            </p>
          )}
          {gain}
        </div>
        <Button
          kind="filled"
          className="orvex-recharge__submit"
          disabled={!isAccepted || (isCustom && !customAmount) || orders.busyOrderNo !== null}
          isBusy={orders.isOrdering}
          onClick={() => void submitRecharge()}
        >
          {t(orders.isOrdering ? 'RechargeProcessing' : 'RechargeSubmit')}
        </Button>
        <label className="orvex-recharge__agreement">
          <input
            type="checkbox"
            checked={isAccepted}
            onChange={({ target }) => setAccepted(target.checked)}
          />
          <span>
            {t('RechargeAgreementPrefix')}{' '}
            <button
              type="button"
              className="orvex-recharge__link"
              onClick={() => void navigate('/personalCenter/legal/paid')}
            >
              {t('RechargeAgreementLink')}
            </button>
          </span>
        </label>
        <p className="orvex-recharge__contact">
          {t('RechargeContactPrefix')}{' '}
          <button type="button" className="orvex-recharge__link" onClick={() => setContactOpen(true)}>
            {t('UpgradePlanContactSupport')}
          </button>
        </p>
      </Card>
      <RechargeBills orders={orders} onCheckPoints={checkPoints} />
      <PayDialog
        stage={orders.payment?.stage}
        waitMinutes={orders.waitMinutes}
        onClose={orders.closePayDialog}
        onCheckPoints={checkPoints}
      />
      <ContactDialog visible={isContactOpen} onClose={() => setContactOpen(false)} />
    </div>
  );
}

/** Where one buys points. */
export function RechargePage() {
  const { t } = useTranslation();
  return (
    <HeaderPage
      title={t('UpgradeSubscription')}
      onBack={useStepBack()}
      backgroundColor="var(--orvex-surface)"
      nativeMode="full"
      className="orvex-recharge"
    >
      <OwnRecharge key={useOwnerKey()} />
    </HeaderPage>
  );
}
