import { signedIn, type Service } from '../service';

/** What scheduled tasks have found out, as far as the chat asks about it. */
export const service: Service = {
  routes: {
    // Nobody has scheduled anything yet.
    'GET /api/scheduled/records/unread-counts': signedIn(() => ({
      code: 200,
      success: true,
      message: 'success',
      data: [],
    })),
    'POST /api/scheduled/records/mark-read': signedIn(({ body }) => {
      const { contextId } = Object(body) as { contextId?: string };
      return { code: 200, success: true, message: 'success', data: { contextId } };
    }),
  },
};
