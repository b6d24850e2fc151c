import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { textOf } from '~/app/base/records/read';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { confirm } from '~/ui/confirm';
import { useLoad } from '~/ui/load/useLoad';
import { usePages } from '~/ui/load/usePages';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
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

/** Orders points, follows their payment, and lists the bills. */
export function useRechargeOrders(isInternal: boolean) {
  const { t } = useTranslation();
  const [payment, setPayment] = useState<Payment | null>(null);
  const ordering = useBusyAction();
  const rows = useBusyAction();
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

  const waitMinutes = isInternal ? 1 : 15;
  const orderNo = payment?.orderNo;
  const reach = useEffectEvent((stage: PaymentStage) => {
    if (stage === 'success') forgetPoints();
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
    ordering.run(
      typeof selection === 'number' ? 'custom' : String(selection.amount),
      () => createOrder(orderOf(selection)),
      {
        onSuccess: (reply) => {
          const [number, link] = [textOf(reply.orderNo), readPayLink(reply.payUrl)];
          if (!number || !link) return tellFailure();
          pay(number, link);
          return trackEvent('personal.center.payment.submit', {
            productId: orderOf(selection).productCode,
          });
        },
        onError: tellFailure,
      },
    );

  const repayOrder = (number: string) =>
    rows.run(number, () => getOrderPayUrl(number), {
      onSuccess: (reply) => {
        const link = readPayLink(reply.payUrl);
        if (link) pay(number, link);
        else tellFailure();
      },
      onError: tellFailure,
    });

  const cancelRechargeOrder = (number: string) =>
    rows.run(
      number,
      async () => {
        if ((await cancelOrder(number)).success !== true) throw new Error('The order still stands');
      },
      {
        confirm: () =>
          confirm({
            title: t('RechargeCancelConfirmTitle'),
            content: t('RechargeCancelConfirmContent'),
            cancelText: t('Cancel'),
          }),
        onSuccess: () => {
          void showToast(t('RechargeCancelSuccess'));
          refresh();
        },
        onError: () => void showToast(t('RechargeCancelFailed')),
      },
    );

  const isKnown = status.data !== undefined || status.status === 'failed';
  const firstRecharge: FirstRechargeState = !isKnown ? 'unknown' : status.data ? 'nonFirst' : 'first';
  return {
    firstRecharge,
    bills,
    payment,
    waitMinutes,
    closePayDialog,
    submittingOrder: ordering.busyId,
    busyOrderNo: rows.busyId,
    createRechargeOrder,
    repayOrder,
    cancelRechargeOrder,
  };
}

export type RechargeOrders = ReturnType<typeof useRechargeOrders>;
