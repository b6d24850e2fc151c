import { Gateway } from '../../market/gateway';
import { fixPrice, freezePrices, resetPrices } from '../../market/prices';
import { Reply, signedIn, type Service } from '../../service';

interface Controls {
  /** The present keys count no longer; the next session request hands out a new one. */
  refuseKey?: boolean;
  dropSockets?: boolean;
  /** Nothing leaves the gateway until this is false again. */
  mute?: boolean;
  /** How many of the next connections are closed before they have logged in; true for one. */
  closeBeforeLogin?: number | boolean;
  /** The next packet goes out with a wrong check sum. */
  badCrc?: boolean;
  /** Statements that name it are refused; "" for none. */
  refuseColumn?: string;
  /** Puts a security's price where it stays until the reset. */
  price?: { code: string; value: number };
  /** No price moves until this is false again. */
  freeze?: boolean;
}

const gateway = new Gateway();

function control(controls: Controls): void {
  if (controls.refuseKey) gateway.refuseKeys();
  if (controls.closeBeforeLogin !== undefined) gateway.closeBeforeLogin = Number(controls.closeBeforeLogin);
  if (controls.mute !== undefined) gateway.mute = controls.mute;
  if (controls.badCrc !== undefined) gateway.spoilNext = controls.badCrc;
  if (controls.refuseColumn !== undefined) gateway.refuseColumn = controls.refuseColumn;
  if (controls.freeze !== undefined) freezePrices(controls.freeze);
  if (controls.price) fixPrice(controls.price.code, controls.price.value);
  // Last, so that the faults asked for along with it already hold when the clients come back.
  if (controls.dropSockets) gateway.dropSockets();
}

export const service: Service = {
  routes: {
    'GET /api/auth/session': signedIn((_, user) => ({ sessionId: gateway.keyOf(user.userid) })),
    'GET /local/market': () => gateway.state(),
    'POST /local/market': ({ body }) => {
      if (typeof body !== 'object' || body === null)
        return new Reply(400, { message: 'Send the controls as JSON.' });
      control(body as Controls);
      return gateway.state();
    },
  },
  sockets: { '/HQWS/WS': (socket) => gateway.connect(socket) },
  reset() {
    gateway.reset();
    resetPrices();
  },
};
