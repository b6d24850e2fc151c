import { BEIJING_OFFSET_MINUTES, dateLib } from '~/app/base/text/dateLib';
import { isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { listOrders } from '../service/commerceApi';
import { pointsForAmount } from './creditPacks';

export interface RechargeBill {
  orderNo: string;
  status: string;
  /** Yuan. */
  amount: number;
  points: number;
  /** As the service writes it: a text without a zone is in UTC. */
  time: string | number;
}

interface BillPage {
  items: RechargeBill[];
  next?: number;
}

const PAGE_SIZE = 20;

function readBill(value: unknown): RechargeBill {
  const { orderNo, status, amount, price, point, points, credit, ...times } = recordOf(value);
  const paid = numberOf(amount ?? price) ?? 0;
  const time = times.createdAt ?? times.payTime ?? times.gmtCreate ?? times.createTime;
  return {
    orderNo: textOf(orderNo),
    status: textOf(status),
    amount: paid,
    points: numberOf(point ?? points ?? credit) || pointsForAmount(paid),
    time: typeof time === 'number' ? time : textOf(time),
  };
}

/** The list may stand in several places, with or without the number of its pages. */
export function readBillPage(reply: unknown, asked: number): BillPage {
  const outer = recordOf(reply);
  const isInner = !Array.isArray(outer.records) && !Array.isArray(outer.list) && isRecord(outer.data);
  const { records, list, data, current, totalPage } = isInner ? recordOf(outer.data) : outer;
  const rows = listOf(Array.isArray(reply) ? reply : (records ?? list ?? data));
  const number = numberOf(current) || asked;
  const pages = numberOf(totalPage) ?? 0;
  const hasMore = !Array.isArray(reply) && (pages > 0 ? number < pages : rows.length >= PAGE_SIZE);
  return { items: rows.map(readBill), next: hasMore ? number + 1 : undefined };
}

export const loadBillPage = async (number = 1): Promise<BillPage> =>
  readBillPage(await listOrders({ currentPage: number, pageSize: PAGE_SIZE }), number);

/** Bills count by Beijing's clock, wherever they are read. */
export function formatBillTime(time: string | number): string {
  if (!time) return '--';
  const hasZone = typeof time === 'number' || /Z$|\+|-05:00/.test(time);
  const date = new Date(hasZone ? time : `${time}Z`);
  if (Number.isNaN(date.getTime())) return String(time);
  return dateLib.utc(date).utcOffset(BEIJING_OFFSET_MINUTES).format('YYYY-MM-DD HH:mm');
}

type Badge = 'is-pending' | 'is-success' | 'is-failed';

const STATUS: Partial<Record<string, readonly [textKey: string, badge: Badge]>> = {
  INIT: ['RechargeStatusPending', 'is-pending'],
  CREATED: ['RechargeStatusPending', 'is-pending'],
  PENDING: ['RechargeStatusPending', 'is-pending'],
  PROCESSING: ['RechargeStatusProcessing', 'is-pending'],
  PAID: ['RechargeStatusPaid', 'is-success'],
  SUCCESS: ['RechargeStatusPaid', 'is-success'],
  REFUND: ['RechargeStatusRefund', 'is-failed'],
  INVALID: ['RechargeStatusInvalid', 'is-failed'],
  FAILED: ['RechargeStatusFailed', 'is-failed'],
  CLOSED: ['RechargeStatusFailed', 'is-failed'],
  CANCELLED: ['RechargeStatusFailed', 'is-failed'],
};

/** Words that nobody knows stand as they are. */
export function billStatus(status: string, t: (key: string) => string): { text: string; badge?: Badge } {
  const [textKey, badge] = STATUS[status] ?? [];
  return { text: textKey ? t(textKey) : status || '--', badge };
}
