import type { WebSocket } from 'ws';
import { Reply, type Call, type Service } from './service';
import { resetTraffic, seenRequests, setFaults, type Fault } from './traffic';
import {
  changeSetting,
  expireSession,
  readPhone,
  renewSession,
  resetPhone,
  signIn,
  store,
  users,
  watchPhone,
} from './world';

const done = new Reply(204);

function switchUser({ body }: Call) {
  const { id } = Object(body) as { id?: unknown };
  const user = users.find(({ userid, loginname }) => id === userid || id === loginname);
  if (!user)
    return new Reply(400, { message: `id is one of ${users.map(({ loginname }) => loginname).join(', ')}` });
  signIn(user);
  return done;
}

/** What the page's host asks of the phone; every answer is the phone as it then stands. */
const phoneActions: Record<string, (value: { key: string; value: string }) => void> = {
  refresh: renewSession,
  // A phone that signs out asks who comes next; here that is always the other user.
  logout: () => signIn(users.find((user) => user !== readPhone().user) ?? users[0]),
  setting: ({ key, value }) => changeSetting(key, value),
  storage: ({ key, value }) => store(key, value),
};

function followPhone(socket: WebSocket) {
  const send = () => socket.send(JSON.stringify(readPhone()));
  // The page may have been served before the last change.
  send();
  socket.on('close', watchPhone(send));
}

/** The controls of the local world and the other end of the page's stand-in host. */
export const controls = (services: Service[]): Service => ({
  routes: {
    'POST /local/reset': () => {
      resetTraffic();
      resetPhone();
      services.forEach((service) => service.reset?.());
      return done;
    },
    'POST /local/faults': ({ body }) => {
      if (!Array.isArray(body) || body.some((fault) => typeof Object(fault).match !== 'string'))
        return new Reply(400, { message: 'expects a list of faults, each with a text "match"' });
      setFaults(body as Fault[]);
      return done;
    },
    'GET /local/requests': ({ query }) => seenRequests(query.get('match') ?? ''),
    'POST /local/user': switchUser,
    'POST /local/expire': () => {
      expireSession();
      return done;
    },
    'POST /local/host/:action': ({ params, body }) => {
      const action = phoneActions[params.action];
      if (!action) return new Reply(404);
      action(body as { key: string; value: string });
      return readPhone();
    },
  },
  sockets: { '/local/host': followPhone },
});
