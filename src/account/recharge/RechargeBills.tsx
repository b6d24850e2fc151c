import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { billStatus, formatBillTime, type RechargeBill } from './billPages';
import './RechargeBills.css';
import { formatSignedPoints, formatYuan } from './rechargeWords';
import type { RechargeOrders } from './useRechargeOrders';

type RowProps = Pick<RechargeOrders, 'busyOrderNo' | 'repayOrder' | 'cancelRechargeOrder'> & {
  bill: RechargeBill;
  onCheckPoints: () => void;
};

function RechargeBillRow({ bill, busyOrderNo, repayOrder, cancelRechargeOrder, onCheckPoints }: RowProps) {
  const { t } = useTranslation();
  const { orderNo, amount, points, time } = bill;
  const { text, badge = '' } = billStatus(bill.status, t);
  const isOpen = bill.status === 'INIT';
  // One payment at a time, also of other orders.
  const isHeld = busyOrderNo !== null;
  const pay = () => void repayOrder(orderNo);
  const order = (
    <>
      <strong>{t('RechargeBillItemName')}</strong>
      <time>{formatBillTime(time)}</time>
    </>
  );
  return (
    <li className="orvex-recharge-bill">
      {isOpen ? (
        <button type="button" className="orvex-recharge-bill__order" {...pressableWhen(!isHeld, pay)}>
          {order}
        </button>
      ) : (
        <div>{order}</div>
      )}
      <div className="orvex-recharge-bill__amount">
        <strong>{formatYuan(amount)}</strong>
        <span>{formatSignedPoints(points)}</span>
      </div>
      <span className={`orvex-recharge-bill__status ${badge}`}>{text}</span>
      <div className="orvex-recharge-bill__actions">
        {isOpen ? (
          <>
            <Button isSmall isBusy={busyOrderNo === orderNo} disabled={isHeld} onClick={pay}>
              {t('RechargeBillPay')}
            </Button>
            <Button isSmall disabled={isHeld} onClick={() => void cancelRechargeOrder(orderNo)}>
              {t('RechargeCancelOrder')}
            </Button>
          </>
        ) : (
          <Button isSmall onClick={onCheckPoints}>
            {t('RechargeCheckPoints')}
          </Button>
        )}
      </div>
    </li>
  );
}

interface RechargeBillsProps {
  orders: RechargeOrders;
  onCheckPoints: () => void;
}

/** What has been ordered, newest first; what isn't paid yet can be paid or taken back. */
export function RechargeBills({ orders, onCheckPoints }: RechargeBillsProps) {
  const { t } = useTranslation();
  const { bills, busyOrderNo, repayOrder, cancelRechargeOrder } = orders;
  return (
    <Card>
      <SectionHeader title={t('RechargeBillTitle')} />
      {!!bills.data?.length && (
        <div className="orvex-recharge-bill is-heading">
          {['Order', 'Amount', 'Status', 'Action'].map((name) => (
            <span key={name}>{t(`RechargeBill${name}`)}</span>
          ))}
        </div>
      )}
      <ul className="orvex-recharge-bills">
        {bills.data?.map((bill) => (
          <RechargeBillRow
            key={`${bill.orderNo} ${bill.time || 'unknown'}`}
            {...{ bill, busyOrderNo, repayOrder, cancelRechargeOrder, onCheckPoints }}
          />
        ))}
      </ul>
      <PagesEnd of={bills} empty={t('RechargeBillEmpty')} noMore={t('NoMoreData')} />
    </Card>
  );
}
