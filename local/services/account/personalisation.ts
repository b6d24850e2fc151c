import { Reply, signedIn, type Service } from '../../service';
import { readPhone } from '../../world';

interface Personalisation {
  userId: string;
  language: string;
  theme: string;
  conversationMode: string;
  modelTiers: Record<string, string>;
  [name: string]: unknown;
}

/** By user id. */
const records = new Map<string, Personalisation>();

const recordOf = (userId: string): Personalisation =>
  records.get(userId) ?? {
    userId,
    language: readPhone().settings['i18n.locale'],
    theme: 'system',
    conversationMode: 'quick_chat',
    modelTiers: {},
  };

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const service: Service = {
  routes: {
    'GET /aggregation/user/api/v1/user/personalisation': signedIn((_call, { userid }) => ({
      code: 0,
      success: true,
      data: recordOf(userid),
    })),
    'POST /aggregation/user/api/v1/user/personalisation': signedIn(({ body }, { userid }) => {
      const tiers = isRecord(body) ? Object.values(Object(body.modelTiers) as object) : [];
      if (!isRecord(body) || tiers.some((tier) => typeof tier !== 'string' || !tier))
        return new Reply(400, { code: 400, success: false, message: 'Send the members to change.' });
      const known = recordOf(userid);
      const modelTiers = { ...known.modelTiers, ...Object(body.modelTiers) };
      const data = { ...known, ...body, modelTiers, userId: userid };
      records.set(userid, data);
      return { code: 0, success: true, data };
    }),
  },
  reset: () => records.clear(),
};
