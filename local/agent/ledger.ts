import { users } from '../world';

/** One movement of a user's points; spent ones are negative. */
interface Booking {
  id: number;
  userId: string;
  title: string;
  points: number;
  kind: 'gift' | 'recharge' | 'question' | 'correction';
  createTime: string;
}

const WELCOME = 5000;
export const QUESTION_COST = 10;

let bookings: Booking[] = [];

export function book(userId: string, kind: Booking['kind'], points: number, title: string): void {
  const createTime = new Date().toISOString();
  bookings.push({ id: bookings.length + 1, userId, title, points, kind, createTime });
}

/** The words of the points service for what moves them. */
const TYPES = { gift: 'GIFTED', recharge: 'PURCHASE', question: 'CONSUME', correction: 'GRANT' } as const;

export const pointsTypeOf = ({ kind }: Booking): string => TYPES[kind];

const GIFTS_LAST_DAYS = 90;

/** What is left of each kind of points: gifts are spent first, since they expire. */
export function pointsLeft(userId: string) {
  const own = bookingsOf(userId);
  let spent = own.reduce((sum, { points }) => sum - Math.min(0, points), 0);
  return (['gift', 'correction', 'recharge'] as const).flatMap((kind) => {
    const gained = own.filter((booking) => booking.kind === kind && booking.points > 0);
    const total = gained.reduce((sum, { points }) => sum + points, 0);
    if (!total) return [];
    const used = Math.min(spent, total);
    spent -= used;
    const last = new Date(gained[0].createTime).getTime() + GIFTS_LAST_DAYS * 86_400_000;
    const expireTime = kind === 'recharge' ? null : new Date(last).toISOString();
    return [{ type: TYPES[kind], total, balance: total - used, expireTime }];
  });
}

/** Latest first. */
export const bookingsOf = (userId: string): Booking[] =>
  bookings.filter((booking) => booking.userId === userId).reverse();

export const balanceOf = (userId: string): number =>
  bookingsOf(userId).reduce((sum, { points }) => sum + points, 0);

export function resetLedger(): void {
  bookings = [];
  for (const { userid } of users) book(userid, 'gift', WELCOME, '新用户赠送');
}

resetLedger();
