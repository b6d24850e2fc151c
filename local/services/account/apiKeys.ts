/*
 * Creates, lists, copies and deletes API keys held in memory, each bound to the user who made it.
 * The list shows keys masked; `copy` is the route that returns one whole. Routes with an `:id` go
 * through `withKey`, which finds the key among the caller's own.
 */
import { randomBytes } from 'node:crypto';
import { Reply, signedIn, type Call, type Service } from '../../service';
import type { User } from '../../world';

interface ApiKey {
  id: number;
  keyName: string;
  apiKey: string;
  userId: string;
}

let keys: ApiKey[] = [];
/**
 * `reset` empties the keys but leaves this counter, so an id is not given out twice in one
 * process.
 */
let lastId = 0;

const done = (data: unknown = true) => ({ code: 0, success: true, message: 'success', data });

/** Whoever names another user's key learns no more than that there is none. */
const withKey = (answer: (key: ApiKey) => unknown) =>
  signedIn(({ params }: Call, { userid }: User) => {
    // The route's parameter is text, so the numeric id is compared as text.
    const key = keys.find(({ id, userId }) => String(id) === params.id && userId === userid);
    return key ? done(answer(key)) : new Reply(404, { code: 404, success: false, message: 'No such key.' });
  });

/** Keys with which users' own programs call the agents. */
export const service: Service = {
  routes: {
    'GET /api/api-key/list': signedIn((_call, { userid }) =>
      done(
        keys
          .filter(({ userId }) => userId === userid)
          .map(({ id, keyName, apiKey }) => ({
            id,
            keyName,
            maskedApiKey: `${apiKey.slice(0, 7)}****${apiKey.slice(-4)}`,
          })),
      ),
    ),
    'POST /api/api-key/create': signedIn(({ body }, { userid }) => {
      const { keyName = '' } = Object(body) as { keyName?: string };
      lastId += 1;
      // Twenty random bytes make 40 hex digits after `sk-`. The list shows the first 7 characters,
      // which is the prefix and 4 digits, and the last 4.
      keys.push({ id: lastId, keyName, apiKey: `sk-${randomBytes(20).toString('hex')}`, userId: userid });
      return done({ id: lastId });
    }),
    'POST /api/api-key/:id/copy': withKey(({ apiKey }) => ({ apiKey })),
    'POST /api/api-key/:id/delete': withKey((key) => {
      keys = keys.filter((one) => one !== key);
      return true;
    }),
  },
  reset: () => {
    keys = [];
  },
};
