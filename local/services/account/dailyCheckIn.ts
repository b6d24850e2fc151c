/*
 * Gives a user 50 points once per calendar day: it remembers the day of the last claim and books
 * the gift in the ledger.
 */
import { book } from '../../agent/ledger';
import { signedIn, type Service } from '../../service';

const DAILY_POINTS = 50;

/** By user id: the day of the last claim. */
const claims = new Map<string, string>();
/**
 * The day in the machine's own time zone, so claiming opens again at local midnight and not 24
 * hours later.
 */
const today = () => new Date().toDateString();
const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });

/** Points for coming back every day. */
export const service: Service = {
  routes: {
    'GET /api/v1/points/daily-check-in/status': signedIn((_call, { userid }) =>
      done({ claimable: claims.get(userid) !== today(), rewardPoints: DAILY_POINTS }),
    ),
    'POST /api/v1/points/daily-check-in/claim': signedIn((_call, { userid }) => {
      // Must be read before the day is written, or every claim would look like a repeat. A repeat
      // books nothing and answers `claimed: false`.
      const claimed = claims.get(userid) !== today();
      claims.set(userid, today());
      if (claimed) book(userid, 'gift', DAILY_POINTS, '每日签到');
      return done({ claimed });
    }),
  },
  reset: () => claims.clear(),
};
