/*
 * Remembers in memory which users have closed their account and when, and answers the status from
 * the same map.
 */
import { Reply, signedIn, type Service } from '../../service';

/** When each deactivated account was closed, by user id. */
const closed = new Map<string, string>();

export const service: Service = {
  routes: {
    'GET /api/v1/user/deactivation/status': signedIn((_call, { userid }) => ({
      code: 0,
      success: true,
      data: { isDeactivated: closed.has(userid), deactivatedAt: closed.get(userid) ?? null },
    })),
    'POST /api/v1/user/deactivation': signedIn(({ body }, { userid }) => {
      // `Object(body)` turns a missing body into an empty object, so it counts as a request
      // without a reason.
      const { reason } = Object(body) as { reason?: unknown };
      if (reason !== undefined && typeof reason !== 'string')
        return new Reply(400, { code: 400, success: false, message: 'The reason is a text.' });
      // Asking again keeps and returns the time of the first request.
      const deactivatedAt = closed.get(userid) ?? new Date().toISOString();
      closed.set(userid, deactivatedAt);
      return { code: 0, success: true, data: { success: true, deactivatedAt } };
    }),
  },
  reset: () => closed.clear(),
};
