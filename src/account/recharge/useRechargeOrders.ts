import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { textOf } from '~/app/base/records/read';
import { joinRunning } from '~/app/net/joinRunning';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { confirm } from '~/ui/confirm';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { useLoad } from '~/ui/load/useLoad';
import { usePages } from '~/ui/load/usePages';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useReturn } from '~/ui/useReturn';
import { forgetPoints } from '../points/forgetPoints';
import { useForgetPoints } from '../points/useForgetPoints';
import { cancelOrder, createOrder, getOrderPayUrl, getRechargeStatus } from '../service/commerceApi';
import { type CreditPack, CUSTOM_PACK_CODE, CUSTOM_STEP } from './creditPacks';
import { followPayment, type PaymentStage } from './followPayment';
import { openPayLink, readPayLink } from './openPayLink';
import { loadBillPage } from './billPages';

const MINUTE_MS = 60_000;
/** Long enough to read that it has worked. */
const SUCCESS_MS = 1000;

const NEW_ORDER = 'new';

/** Whether the first recharge, which brings more, is still to come. */
export type FirstRechargeState = 'unknown' | 'first' | 'nonFirst';

interface Payment {
  orderNo: string;
  stage: PaymentStage;
}

/** A pack, or yuan. */
export type Selection = CreditPack | number;

const orderOf = (selection: Selection) =>
  typeof selection === 'number'
    ? { productCode: CUSTOM_PACK_CODE, productQuantity: selection / CUSTOM_STEP }
    : { productCode: selection.productCode, payChannel: 'WECHAT' };

const makeOrder = (selection: Selection) => {
  const order = orderOf(selection);
  return joinRunning(['order', order], () => createOrder(order));
};

/** Orders points, follows their payment, and lists the bills. */
export function useRechargeOrders(isInternal: boolean) {
  const { t } = useTranslation();
  const [payment, setPayment] = useState<Payment | null>(null);
  const [hasPaid, setHasPaid] = useState(false);
  // One for all: two payments at a time open two pages.
  const { busyId, run } = useBusyAction();
  const bills = usePages({
    key: 'bills',
    load: loadBillPage,
    idOf: ({ orderNo, time }) => `${orderNo} ${time}`,
    aheadPx: 80,
  });
  const status = useLoad('recharged', async () => !!(await getRechargeStatus()).recharged);
  const { refresh: refreshBills } = bills;
  const { retry: refreshStatus } = status;

  const refresh = useCallback(() => {
    refreshBills();
    refreshStatus();
  }, [refreshBills, refreshStatus]);
  const closePayDialog = useCallback(() => {
    setPayment(null);
    refresh();
  }, [refresh]);

  // Whoever has closed the dialog may have paid all the same.
  useReturn(refresh);

  const waitMinutes = isInternal ? 1 : 15;
  const orderNo = payment?.orderNo;
  const reach = useEffectEvent((stage: PaymentStage) => {
    if (stage === 'success') {
      forgetPoints();
      setHasPaid(true);
    }
    setPayment((one) => one && { ...one, stage });
  });
  useEffect(() => {
    if (!orderNo) return undefined;
    return followPayment({ orderNo, limitMs: waitMinutes * MINUTE_MS, tell: (stage) => reach(stage) });
  }, [orderNo, waitMinutes]);

  const hasSucceeded = payment?.stage === 'success';
  useEffect(() => {
    if (!hasSucceeded) return undefined;
    const timer = setTimeout(closePayDialog, SUCCESS_MS);
    return () => clearTimeout(timer);
  }, [hasSucceeded, closePayDialog]);

  useForgetPoints();

  const tellFailure = () => void showToast(t('RechargeCreateFailed'));
  const pay = (number: string, link: string) => {
    setPayment({ orderNo: number, stage: 'waiting' });
    openPayLink(link);
  };

  const createRechargeOrder = (selection: Selection) =>
    run(NEW_ORDER, () => failWhenLate(makeOrder(selection), refresh), {
      onSuccess: (reply) => {
        const [number, link] = [textOf(reply.orderNo), readPayLink(reply.payUrl)];
        if (!number || !link) {
          tellFailure();
          // It stands among the bills, and can be paid there.
          return refresh();
        }
        pay(number, link);
        return trackEvent('personal.center.payment.submit', { productId: orderOf(selection).productCode });
      },
      onError: () => {
        tellFailure();
        // It may have been made all the same.
        refresh();
      },
    });

  const repayOrder = (number: string) =>
    run(number, () => failWhenLate(getOrderPayUrl(number)), {
      onSuccess: (reply) => {
        const link = readPayLink(reply.payUrl);
        if (link) pay(number, link);
        else tellFailure();
      },
      onError: tellFailure,
    });

  const cancelRechargeOrder = (number: string) =>
    run(
      number,
      async () => {
        if ((await failWhenLate(cancelOrder(number), refresh)).success !== true)
          throw new Error('The order still stands');
      },
      {
        confirm: () =>
          confirm({
            title: t('RechargeCancelConfirmTitle'),
            content: t('RechargeCancelConfirmContent'),
            cancelText: t('Cancel'),
          }),
        tell: () => void showToast(t('RechargeCancelSuccess')),
        onSuccess: refresh,
        onError: () => {
          void showToast(t('RechargeCancelFailed'));
          // It may have been paid.
          refresh();
        },
      },
    );

  let firstRecharge: FirstRechargeState = 'unknown';
  if (hasPaid || status.data) firstRecharge = 'nonFirst';
  else if (status.data === false || status.status === 'failed') firstRecharge = 'first';
  return {
    firstRecharge,
    bills,
    payment,
    waitMinutes,
    closePayDialog,
    isOrdering: busyId === NEW_ORDER,
    busyOrderNo: busyId,
    createRechargeOrder,
    repayOrder,
    cancelRechargeOrder,
  };
}

export type RechargeOrders = ReturnType<typeof useRechargeOrders>;
