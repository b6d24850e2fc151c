/*
 * Offers a fixed list of reasons for a bad vote, and checks votes and free feedback. What passes
 * the check is acknowledged but not stored, so there is nothing to reset.
 */
import { Reply, signedIn, type Service } from '../../service';

/**
 * Both languages go out together as JSON text inside `display`, so the receiver has to parse that
 * field once more.
 */
const reasons: [code: string, zh: string, en: string][] = [
  ['inaccurate', '数据有误', 'Wrong figures'],
  ['incomplete', '数据缺失', 'Missing data'],
  ['outdated', '信息不够新', 'Out of date'],
  ['off_topic', '答非所问', 'Not what I asked'],
  ['hard_to_read', '不易阅读', 'Hard to read'],
];

export const service: Service = {
  routes: {
    'GET /api/feedback/options': signedIn(() => ({
      code: 0,
      message: 'success',
      data: reasons.map(([code, zh, en]) => ({ code, display: JSON.stringify({ zh, en }) })),
    })),
    'POST /api/feedback/submit': signedIn(({ body }) => {
      // The rating is compared strictly: the number 1 passes, the text "1" doesn't.
      const { messageId, rating } = Object(body) as { messageId?: unknown; rating?: unknown };
      if (typeof messageId !== 'string' || !messageId || (rating !== 1 && rating !== -1))
        return new Reply(400, { code: 400, message: 'A vote names its answer and is 1 or -1.' });
      return { code: 0, message: 'success', data: true };
    }),
    'POST /api/feedback/app': signedIn(({ body }) => {
      const { content } = Object(body) as { content?: unknown };
      // Content of nothing but spaces counts as empty.
      if (typeof content !== 'string' || !content.trim())
        return new Reply(400, { code: 400, message: 'Feedback says something.' });
      return { code: 0, message: 'success', data: true };
    }),
  },
};
