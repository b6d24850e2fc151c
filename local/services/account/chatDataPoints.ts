/*
 * Reports a user's points from the ledger and sells points through orders held in memory. An order
 * starts as INIT with a link to `payPage`; paying makes it PROCESSING and, `ISSUING_MS` later,
 * PAID, when its points are booked in the ledger. The status routes read the same order objects,
 * so they show each step as it happens. New orders go to the front of the list, which `page` then
 * cuts into pages.
 */
import { balanceOf, book, bookingsOf, pointsLeft, pointsTypeOf, resetLedger } from '../../agent/ledger';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { readPhone, type User } from '../../world';

interface Order {
  orderNo: string;
  userId: string;
  productCode: string;
  /** Yuan. */
  amount: number;
  /**
   * Starts at 100 for each yuan; `pay` may raise it before it is booked.
   */
  point: number;
  status: 'INIT' | 'PROCESSING' | 'PAID' | 'CANCELLED' | 'FAILED' | 'REFUND';
  createdAt: string;
}

/** Between the payment and the points. */
const ISSUING_MS = 3000;
const FIRST_BONUS = 1.1;
const PACK = 'ORVEX_CREDIT_PACK_';

let orders: Order[] = [];

const done = (data: unknown) => ({ code: 200, success: true, message: 'success', data });
/**
 * A plain object and not a `Reply`: the refusal is told by `code` and `success` in the body.
 */
const refuse = (message: string) => ({ code: 400, success: false, message, data: null });
const fieldsOf = (call: Call) => Object(call.body) as Record<string, unknown>;

/** One page of a list, counted from 1. */
function page<Row>(rows: Row[], { current, pageNum, pageSize }: Record<string, unknown>) {
  // A missing, zero or unreadable page becomes 1, and such a size becomes 20. With 45 rows, page 3
  // asks for rows 40 to 60 and gets the last 5, while `totalPage` is 3.
  const number = Math.max(1, Number(current ?? pageNum) || 1);
  const size = Number(pageSize) || 20;
  return {
    current: number,
    pageSize: size,
    total: rows.length,
    totalPage: Math.ceil(rows.length / size),
    records: rows.slice((number - 1) * size, number * size),
  };
}

const ordersOf = ({ userid }: User) => orders.filter(({ userId }) => userId === userid);
/**
 * Counts only PAID orders, so one still in PROCESSING doesn't make its user a recharged one yet.
 */
const hasRecharged = (userId: string) => orders.some((one) => one.userId === userId && one.status === 'PAID');
/**
 * Built from the request's own `Host` header, so the link leads back to the address and port under
 * which the page reached this server.
 */
const payUrlOf = ({ headers }: Call, { orderNo }: Order) => `http://${headers.host}/pay/${orderNo}`;

/** Only the one who ordered sees the order. */
const withOrder = (answer: (order: Order, call: Call) => unknown) =>
  signedIn((call, user) => {
    const order = ordersOf(user).find(({ orderNo }) => orderNo === call.params.orderNo);
    return order ? done(answer(order, call)) : refuse('There is no such order.');
  });

const createOrder = signedIn((call, { userid }) => {
  const { productCode, productQuantity = 0 } = fieldsOf(call);
  // `ORVEX_CREDIT_PACK_200` leaves `200`, which is the amount in yuan. `CUSTOM` takes it from the
  // quantity instead, at 100 yuan each: 3 makes 300.
  const pack = String(productCode).slice(PACK.length);
  const amount = pack === 'CUSTOM' ? 100 * Number(productQuantity) : Number(pack);
  // `slice` cuts the prefix's length off whatever it gets, so the prefix itself is tested here.
  // `!(amount > 0)` also refuses NaN, the result for a pack that is no number; `amount <= 0` would
  // let it through.
  if (!String(productCode).startsWith(PACK) || !(amount > 0)) return refuse('There is no such package.');
  // The list's length behind the time keeps the numbers of two orders from the same millisecond
  // apart.
  const order: Order = {
    orderNo: `R${Date.now()}${orders.length}`,
    userId: userid,
    productCode: String(productCode),
    amount,
    point: 100 * amount,
    status: 'INIT',
    createdAt: new Date().toISOString(),
  };
  orders.unshift(order);
  return done({ orderNo: order.orderNo, payUrl: payUrlOf(call, order) });
});

/**
 * An order of 200 yuan has 20,000 points and gets 22,000 as a first payment. `Math.round` keeps
 * the points whole, as multiplying by 1.1 can leave a fraction.
 */
function pay(order: Order): void {
  if (order.status !== 'INIT') return;
  // Set at once and not after the wait: the test above then stops a form that is sent twice, and
  // the cancel route, which wants INIT, no longer applies.
  order.status = 'PROCESSING';
  // The bonus is for the first payment: another order may have been made before it.
  if (!hasRecharged(order.userId)) order.point = Math.round(order.point * FIRST_BONUS);
  // `unref` lets the process end without waiting for points that are still being issued.
  setTimeout(() => {
    // A reset may have come between.
    if (!orders.includes(order)) return;
    // Status and booking change in the same turn, so whoever reads PAID also finds the points in
    // the balance.
    order.status = 'PAID';
    book(order.userId, 'recharge', order.point, `充值 ${order.amount} 元`);
  }, ISSUING_MS).unref();
}

/** Where a real order would lead to a payment provider. */
function payPage({ method, params, bytes }: Call) {
  const order = orders.find(({ orderNo }) => orderNo === params.orderNo);
  if (!order) return new Reply(404, 'No such order.');
  if (method === 'POST' && bytes.toString().includes('refuse')) order.status = 'FAILED';
  else if (method === 'POST') pay(order);
  // Chosen after a POST has taken effect, so the answer to the form already shows the new state.
  // PROCESSING reads as paid here, although the points come later.
  const action =
    order.status === 'INIT'
      ? `<form method="post"><button name="do" value="pay">支付 / Pay ￥${order.amount}</button><br><button name="do" value="refuse">拒绝 / Refuse</button></form>`
      : order.status === 'FAILED'
        ? '<p>支付失败，可以回到应用。<br>The payment has failed. You can return to the application.</p>'
        : '<p>已支付，可以回到应用。<br>Paid. You can return to the application.</p>';
  return new Reply(
    200,
    `<!DOCTYPE html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Pay</title><style>body{display:grid;place-items:center;min-height:90vh;font:18px/1.6 system-ui,sans-serif;text-align:center}button{padding:14px 28px;border:0;border-radius:24px;background:#1b5f82;color:#fff;font-size:18px}</style>${action}`,
    { 'content-type': 'text/html; charset=utf-8' },
  );
}

/** Points, orders that buy them, and plans. */
export const service: Service = {
  routes: {
    'GET /api/v1/points/balance/type-summary': signedIn((_call, { userid }) =>
      done({ totalBalance: balanceOf(userid) }),
    ),
    'GET /api/point/details': signedIn((_call, { userid }) => {
      // Spending is booked with negative points. `Math.min(0, points)` drops the gains, and
      // subtracting makes the sum positive: bookings of 500, -30 and -20 give 50.
      const spent = bookingsOf(userid).reduce((sum, { points }) => sum - Math.min(0, points), 0);
      return done({ totalBalance: balanceOf(userid), totalSpent: spent });
    }),
    'POST /api/v1/points/records': signedIn((call, { userid }) => {
      const { type } = fieldsOf(call);
      // The type is derived before the filter, which compares with it. The page's `total`
      // therefore counts the rows of the wanted type only.
      const rows = bookingsOf(userid).map((booking) => ({ ...booking, type: pointsTypeOf(booking) }));
      return done(
        page(
          rows.filter((row) => !type || row.type === type),
          fieldsOf(call),
        ),
      );
    }),
    'POST /api/v1/points/components': signedIn((call, { userid }) =>
      done(page(pointsLeft(userid), fieldsOf(call))),
    ),
    'POST /api/order/create': createOrder,
    'POST /api/order/list': signedIn((call, user) => done(page(ordersOf(user), fieldsOf(call)))),
    'GET /api/order/recharge-status': signedIn((_call, { userid }) =>
      done({ recharged: hasRecharged(userid) }),
    ),
    'GET /api/order/:orderNo/pay-status': withOrder(({ status }) => ({ paid: status === 'PAID', status })),
    'GET /api/order/:orderNo/pay-url': withOrder((order, call) => ({ payUrl: payUrlOf(call, order) })),
    'POST /api/order/:orderNo/cancel': withOrder((order) => {
      // Only an unpaid order can be cancelled; any other keeps its status and the answer says
      // `success: false`.
      const success = order.status === 'INIT';
      if (success) order.status = 'CANCELLED';
      return { success };
    }),
    /** {"count": 50}: earlier orders in all states, for who is signed in. */
    'POST /local/orders': ({ body }) => {
      const { userid } = readPhone().user;
      const states = ['PAID', 'CANCELLED', 'FAILED', 'REFUND', 'INIT'] as const;
      const count = Number(Object(body).count) || 0;
      for (let index = 0; index < count; index += 1) {
        // Amounts repeat after 4 orders and states after 5, so the pairs repeat after 20. Index 0
        // is 100 yuan, PAID, one day old; index 5 is 200 yuan, PAID, six days old.
        const amount = [100, 200, 300, 500][index % 4];
        const createdAt = new Date(Date.now() - (index + 1) * 86_400_000).toISOString();
        const status = states[index % states.length];
        const productCode = `${PACK}${amount}`;
        // Goes to the end, unlike a new order, because it is dated in the past and the list has
        // the newest first.
        orders.push({
          orderNo: `R0${index}`,
          userId: userid,
          point: 100 * amount,
          productCode,
          amount,
          status,
          createdAt,
        });
      }
      return { orders: orders.length };
    },
    'GET /pay/:orderNo': payPage,
    'POST /pay/:orderNo': payPage,
    'POST /api/subscription/plan': signedIn((call) => {
      const { priceCode } = fieldsOf(call);
      return priceCode ? done({ priceCode }) : refuse('priceCode is missing');
    }),
  },
  reset() {
    orders = [];
    // The daily check-in books into the same ledger but doesn't reset it itself.
    resetLedger();
  },
};
