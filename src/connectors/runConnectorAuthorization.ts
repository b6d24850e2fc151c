import { toSafeHttpUrl } from '~/app/base/links/newsLink';
import type { Connector } from './Connector';
import { isFeishuCustomOAuth } from './connectorHelpers';
import type { ConnectorsApi } from './connectorsApi';

/** How far an authorization has got; enough to go on with it after the page was gone. */
export interface ConnectorAuthState {
  connectorCode: string;
  /** In milliseconds since 1970. */
  deadline: number;
  phase: 'start' | 'registration' | 'authorize' | 'connected';
  feishu: boolean;
  registrationId?: string;
  appId?: string;
}

export interface ConnectorAuthTransport {
  /** Shows the user an address. */
  navigate: (url: string) => void;
  /** Whether the user has closed what showed it. */
  closed: () => boolean;
}

interface AuthorizationOptions {
  connector: Pick<Connector, 'connectorCode' | 'auth'>;
  api: Pick<
    ConnectorsApi,
    'authorize' | 'authorizeFeishu' | 'enable' | 'feishuStatus' | 'list' | 'startFeishu'
  >;
  transport: ConnectorAuthTransport;
  signal: AbortSignal;
  redirectUrl: string;
  resume?: ConnectorAuthState;
  save?: (state: ConnectorAuthState) => void;
  sameUser?: () => boolean;
  now?: () => number;
  wait?: (milliseconds: number, signal: AbortSignal) => Promise<void>;
}

export const VALID_FOR_MS = 600_000;
const ANSWER_LIMIT_MS = 30_000;
const PAUSE_MS = 1500;

const cancelled = () => new DOMException('Cancelled', 'AbortError');

/** Ends by itself, by `signal`, or with `call`. */
function within<T>(
  milliseconds: number,
  signal: AbortSignal,
  onTimeout: (resolve: (value: T) => void, reject: (reason: Error) => void) => void,
  call?: () => Promise<T>,
): Promise<T> {
  return new Promise<T>((resolve, reject) => {
    const end = () => {
      clearTimeout(timer);
      signal.removeEventListener('abort', abort);
    };
    const abort = () => {
      end();
      reject(cancelled());
    };
    const timer = setTimeout(() => {
      end();
      onTimeout(resolve, reject);
    }, milliseconds);
    signal.addEventListener('abort', abort);
    if (signal.aborted) return abort();
    return void call?.().finally(end).then(resolve, reject);
  });
}

const pause = (milliseconds: number, signal: AbortSignal) =>
  within<void>(milliseconds, signal, (resolve) => resolve());

/** Takes one connector through the pages on which its user agrees, and waits until the platform knows of it. */
export async function runConnectorAuthorization({
  connector,
  api,
  transport,
  signal,
  redirectUrl,
  resume,
  save,
  sameUser = () => true,
  now = Date.now,
  wait = pause,
}: AuthorizationOptions): Promise<Connector> {
  let state: ConnectorAuthState = resume ?? {
    connectorCode: connector.connectorCode,
    deadline: now() + VALID_FOR_MS,
    phase: 'start',
    feishu: isFeishuCustomOAuth(connector),
  };

  const guard = () => {
    if (signal.aborted || !sameUser()) throw cancelled();
    if (now() >= state.deadline) throw new Error('Authorization expired');
  };
  const ask = async <T>(call: () => Promise<T>): Promise<T> => {
    guard();
    const limit = Math.min(ANSWER_LIMIT_MS, state.deadline - now());
    const expire = (_: unknown, reject: (reason: Error) => void) =>
      reject(new Error('Authorization request expired'));
    const answer = await within(limit, signal, expire, async () => {
      await Promise.resolve();
      guard();
      return call();
    });
    guard();
    return answer;
  };
  const navigate = (url: string) => {
    guard();
    const address = toSafeHttpUrl(url);
    if (!address) throw new Error('Invalid authorization URL');
    transport.navigate(address);
  };
  const update = (patch: Partial<ConnectorAuthState>) => {
    state = { ...state, ...patch };
    save?.(state);
  };
  /** Asks until there is an answer; once more after the window has closed, since the answer may be just older than that. */
  const poll = async <T>(look: () => Promise<T | undefined>): Promise<T> => {
    for (;;) {
      guard();
      await wait(PAUSE_MS, signal);
      const wasClosed = transport.closed();
      const found = await look();
      if (found !== undefined) return found;
      if (wasClosed) throw new Error('Authorization window closed');
    }
  };

  if (state.phase === 'start' && state.feishu) {
    const { registrationId, launchUrl, expireAt, expireIn } = await ask(() => api.startFeishu());
    if (!registrationId || !launchUrl) throw new Error('Invalid registration');
    // By the service's clock it may be over already for a phone whose own one is fast.
    const deadline = expireIn > 0 ? now() + expireIn * 1000 : Date.parse(expireAt) || now() + VALID_FOR_MS;
    update({ phase: 'registration', registrationId, deadline });
    navigate(launchUrl);
  } else if (state.phase === 'start') {
    const { authorizeUrl } = await ask(() => api.authorize(state.connectorCode, redirectUrl));
    navigate(authorizeUrl);
    update({ phase: 'connected' });
  }

  if (state.phase === 'registration') {
    const appId = await poll(async () => {
      const registration = await ask(() => api.feishuStatus(state.registrationId ?? ''));
      if (['FAILED', 'CANCELLED', 'EXPIRED'].includes(registration.status))
        throw new Error('Registration failed or expired');
      if (registration.status !== 'SUCCESS') return undefined;
      if (registration.phase !== 'SAVED' || !registration.appId)
        throw new Error('Invalid registration state');
      return registration.appId;
    });
    update({ phase: 'authorize', appId });
  }

  if (state.phase === 'authorize') {
    const { authorizeUrl } = await ask(() => api.authorizeFeishu(state.appId ?? ''));
    navigate(authorizeUrl);
    update({ phase: 'connected' });
  }

  const connected = await poll(async () => {
    const list = await ask(() => api.list());
    const found = list.find(({ connectorCode }) => connectorCode === state.connectorCode);
    return found?.user?.connected ? found : undefined;
  });
  if (state.feishu && !connected.user?.enabled) await ask(() => api.enable(state.connectorCode));
  return connected;
}
