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
