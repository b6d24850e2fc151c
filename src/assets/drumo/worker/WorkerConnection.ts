/*
 * Keeps a single gateway client for all pages and decides when it has to log in again. `init` must
 * succeed first, since the other requests throw without a client. `connect` and `reconnect` both
 * pass through `runAlone`, which queues or joins them, merges their settings into the shared
 * `target` and remembers the target that last succeeded. The client reads the session key from
 * that same `target`, so it has to be updated before a login starts. `disconnect` forgets the
 * remembered target.
 */
import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { sessionKeyTrace } from '../logging/logFields';
import type {
  ConnectionEventMetadata,
  ConnectionResultData,
  ConnectionSettings,
  WorkerRequests,
} from '../WorkerMessage';
import { checkConnection, type ConnectPhase } from './checkConnection';
import { wsEndpointLogFields } from './endpointLogFields';
import { HalvoClient, type Endpoints } from './HalvoClient';
import { loadCodec } from './loadCodec';
import { defaultEndpoints, parseHalvoAsPool } from './parseHalvoAsPool';
import { RequestError } from './RequestError';
import { connectionEvent, type NotifyPages } from './systemEvent';

const log = createScopeLogger('Drumo.WorkerConnection');

/**
 * The answer of `connect` in both cases, after a new login and when the existing connection has
 * proved itself.
 */
const CONNECTED = 'WebSocket 连接成功';

/** A session key for these gateways; a change in any of it needs a new login. */
interface ConnectionTarget extends Endpoints {
  sessionKey: string;
}

/**
 * `targetKey` is the target as JSON, for comparing by value. `result` is handed to each request
 * that joins, so they share its failure as well.
 */
interface Run {
  kind: 'connect' | 'reconnect';
  targetKey: string;
  result: Promise<ConnectionResultData>;
}

/** The worker's one connection. What one page asks for, a new key or a disconnect, counts for all pages. */
export class WorkerConnection {
  private client: HalvoClient | undefined;
  /**
   * Set only while the client is being created. A failure clears it again, so that a later `init`
   * can start afresh.
   */
  private initialization: Promise<HalvoClient> | undefined;
  /**
   * What is wanted, not what is connected: it changes before a login is tried and stays changed if
   * that fails.
   */
  private target: ConnectionTarget = { sessionKey: '', ...defaultEndpoints() };
  /** Of the latest success. */
  private connectedTargetKey: string | undefined;
  private running: Run | undefined;

  constructor(
    /** Names the kind of worker in the answer to "init". */
    private readonly logPrefix: string,
    private readonly notify: NotifyPages,
  ) {}

  getHalvoClient(): HalvoClient {
    if (!this.client) throw new RequestError('Drumo 未初始化');
    return this.client;
  }

  /** Loads the codec, once for all pages: whoever asks meanwhile waits for the same. Doesn't connect yet. */
  async init({ sessionKey, halvoAsPool }: ConnectionSettings): Promise<WorkerRequests['init']['answer']> {
    log.debug('init worker connection start', {
      sessionKeyTrace: sessionKeyTrace(sessionKey),
      hasHalvoAsPool: Boolean(halvoAsPool),
    });
    // Whoever waits here gets the same failure if the creation fails. On an existing client the
    // new settings are ignored; it takes `connect` or `reconnect` to apply them.
    if (this.client ?? (await this.initialization)) {
      if (globalThis.IS_LATER_BUILD) log.info('init skipped because already initialized');
      return { message: '已经初始化' };
    }
    this.target = {
      sessionKey: sessionKey || this.target.sessionKey,
      ...(parseHalvoAsPool(halvoAsPool) ?? defaultEndpoints()),
    };
    this.initialization = this.createClient();
    try {
      this.client = await this.initialization;
    } catch (error) {
      log.error('init request failed', { errorMessage: errorText(error) });
      throw error;
    } finally {
      this.initialization = undefined;
    }
    log.info('init worker connection completed');
    return { message: `${this.logPrefix} 初始化成功`, moduleInfo: 'Drumo 模块已加载' };
  }

  /** Logs in, or makes sure that the connection to this target still answers. */
  async connect(requestId: string, settings: ConnectionSettings = {}): Promise<ConnectionResultData> {
    const client = this.getHalvoClient();
    // Three ways lead through here. The same target, still connected, is queried first, and an
    // answer ends the matter without a login. If that query fails, the client logs in again. A
    // different or unconnected target skips the first query and logs in at once. After a login a
    // failing check rejects the request, whereas the failure of the first check only leads to the
    // login.
    return this.runAlone('connect', settings, false, async (isCurrentTarget) => {
      // The endpoint fields are built at each call, because the login between two checks can
      // change the connected endpoint.
      const check = (phase: ConnectPhase) =>
        checkConnection(
          client,
          requestId,
          phase,
          globalThis.IS_LATER_BUILD
            ? wsEndpointLogFields(this.endpointFields())
            : { wsEndpoint: client.getConnectedWsEndpoint() },
        );
      const stillAnswers =
        isCurrentTarget &&
        (await check('existing-same-target').then(
          () => true,
          () => false,
        ));
      if (stillAnswers) {
        if (globalThis.IS_LATER_BUILD)
          log.info('connect skipped because already connected', this.endpointFields());
        return CONNECTED;
      }
      // Read before the login, which may replace it. It decides the phase: with no endpoint
      // 'after-initial-connect', otherwise 'after-health-reconnect' for the same target and
      // 'after-target-reconnect' for another.
      const hadEndpoint = client.getConnectedWsEndpoint();
      if (globalThis.IS_LATER_BUILD && hadEndpoint)
        noteHealthReconnect(hadEndpoint, this.target, isCurrentTarget);
      await client.connect(this.target);
      if (globalThis.IS_LATER_BUILD && hadEndpoint)
        log.info('connect health reconnect completed', this.endpointFields());
      const reconnected = isCurrentTarget ? 'after-health-reconnect' : 'after-target-reconnect';
      await check(hadEndpoint ? reconnected : 'after-initial-connect');
      return CONNECTED;
    });
  }

  async reconnect(settings: WorkerRequests['reconnect']['data'] = {}): Promise<ConnectionResultData> {
    const client = this.getHalvoClient();
    const force = Boolean(settings.force);
    // No query is sent here, unlike in `connect`: for the same target `isConnected` is enough, and
    // `force` is the way to get a new login regardless.
    return this.runAlone('reconnect', settings, force, async (isCurrentTarget) => {
      if (isCurrentTarget && !force) {
        if (globalThis.IS_LATER_BUILD)
          log.info('reconnect skipped because target connection is already active', this.endpointFields());
        return 'WebSocket 已连接到目标配置';
      }
      if (globalThis.IS_LATER_BUILD) log.info('reconnect request in-place dispatch', this.endpointFields());
      await client.connect(this.target);
      return 'WebSocket 重连成功';
    });
  }

  /** Announced to every page, also when nothing was connected. */
  disconnect(): WorkerRequests['disconnect']['answer'] {
    if (globalThis.IS_LATER_BUILD) log.info('disconnect request start', this.endpointFields());
    const client = this.getHalvoClient();
    // Collected before the client disconnects, while it can still name the endpoint that is being
    // left.
    const metadata = this.metadata({ reason: 'manual_disconnect', isReconnect: false, retryable: false });
    client.disconnect();
    // Without this key the next request for the same target doesn't count as current, and logs in.
    this.connectedTargetKey = undefined;
    this.notify(connectionEvent('connection-lost', metadata));
    log.info('disconnect request completed', { reason: 'manual_disconnect' });
    return { message: 'WebSocket 断开成功' };
  }

  private async createClient(): Promise<HalvoClient> {
    return new HalvoClient({
      codec: await loadCodec(),
      // A function rather than a value: the client outlives many targets and has to find the key
      // of the latest one.
      getSessionKey: () => ({ SessionKey: this.target.sessionKey, KeyType: 1 }),
      notify: this.notify,
    });
  }

  /**
   * One login at a time: a second one would cut off the first in the middle of its check. Pages that open together
   * with the same key share the first one's; a page with another key waits, whatever becomes of the one before.
   */
  private async runAlone(
    kind: Run['kind'],
    settings: ConnectionSettings,
    force: boolean,
    run: (isCurrentTarget: boolean) => Promise<string>,
  ): Promise<ConnectionResultData> {
    // Checked again after each wait, since another waiting request may have started its own run
    // first. Settings left out are filled from the current target: a `connect` without any joins a
    // `connect` in progress, but a forced request never joins.
    while (this.running) {
      const { running } = this;
      if (running.kind === kind && running.targetKey === JSON.stringify(this.targetOf(settings)) && !force) {
        log.info(`${kind} request joined because same target is ${kind}ing`, this.endpointFields());
        if (globalThis.IS_LATER_BUILD && kind === 'connect')
          log.info('connect skipped because connection is in progress', this.endpointFields());
        return running.result;
      }
      if (globalThis.IS_LATER_BUILD && kind === 'reconnect')
        log.info('reconnect waiting for active connection attempt', this.endpointFields());
      await running.result.catch(() => {});
    }
    // From here until `running` is set nothing may be awaited. Otherwise a second request could
    // leave the loop above in between, and two logins would run at once.
    this.target = this.targetOf(settings);
    if (!this.target.sessionKey) throw this.missingSession(kind);
    const targetKey = JSON.stringify(this.target);
    // An equal key isn't enough, because the connection may have dropped since the last success.
    const isCurrentTarget = targetKey === this.connectedTargetKey && this.getHalvoClient().isConnected();
    log.info(`${kind} request start`, { ...this.endpointFields(), isCurrentTarget, force });
    // The endpoints are read once the run has ended, so that the answer names the gateway then
    // connected.
    const result = run(isCurrentTarget).then((message) => ({ message, ...this.endpointFields() }));
    this.running = { kind, targetKey, result };
    try {
      const answer = await result;
      this.connectedTargetKey = targetKey;
      const message = `${kind} request completed`;
      if (globalThis.IS_LATER_BUILD)
        log[kind === 'connect' ? 'debug' : 'info'](message, wsEndpointLogFields(answer));
      else log.info(message, answer);
      return answer;
    } catch (error) {
      log.error(`${kind} request failed`, { ...this.endpointFields(), errorMessage: errorText(error) });
      throw error;
    } finally {
      this.running = undefined;
    }
  }

  /**
   * Fills what the settings leave out from the current target. The fixed order of the properties
   * matters, as targets are compared as JSON; backup endpoints in another order make another
   * target.
   */
  private targetOf({ sessionKey, halvoAsPool }: ConnectionSettings): ConnectionTarget {
    const { wsEndpoint, backupWsEndpoints } = parseHalvoAsPool(halvoAsPool) ?? this.target;
    return { sessionKey: sessionKey || this.target.sessionKey, wsEndpoint, backupWsEndpoints };
  }

  /**
   * Tells all pages before it returns the error, which is left to the caller to throw. The page
   * that asked gets the same metadata with its refusal.
   */
  private missingSession(kind: Run['kind']): RequestError {
    const reason = 'missing_session';
    const errorMessage = 'Missing sessionKey';
    const metadata = this.metadata({ fatalReason: reason, errorMessage, reason, retryable: false });
    log.error(`${kind} request failed because session is missing`, metadata);
    this.notify(connectionEvent('connection-fatal', metadata));
    return new RequestError(errorMessage, metadata);
  }

  /**
   * `further` comes last and so can override the defaults, such as `canManualReconnect`.
   */
  private metadata(further: Partial<ConnectionEventMetadata>): ConnectionEventMetadata {
    return { timestamp: Date.now(), ...this.endpointFields(), canManualReconnect: true, ...further };
  }

  private endpointFields() {
    return {
      configuredWsEndpoint: this.target.wsEndpoint,
      connectedWsEndpoint: this.client?.getConnectedWsEndpoint(),
      backupWsEndpointCount: this.target.backupWsEndpoints.length,
    };
  }
}

/**
 * Only writes to the log. A failed check on the same target is a warning, a change of target is
 * routine.
 */
function noteHealthReconnect(
  previousConnectedWsEndpoint: string,
  { wsEndpoint: nextWsEndpoint, backupWsEndpoints }: Endpoints,
  isCurrentTarget: boolean,
): void {
  const fields = {
    reason: isCurrentTarget ? 'health-check-failed' : 'target-changed',
    previousConnectedWsEndpoint,
    nextWsEndpoint,
    backupWsEndpointCount: backupWsEndpoints.length,
  };
  if (isCurrentTarget)
    log.warn('connect existing connection health check failed, reconnecting in place', fields);
  else log.info('connect target changed, reconnecting in place', fields);
  log.info('connect health reconnect start', fields);
}
