import { isConnectionGivenUp } from './OrvexSession';

/** Longer than the worker takes to come back from a lost connection by itself. */
const QUIET_MS = 20_000;
const LONGEST_PAUSE_MS = 300_000;

interface WatchdogOptions {
  /** Opens a fresh subscription and resolves with its end. */
  connect: () => Promise<() => void>;
  /** Called each time that data has stayed away for long. */
  onNoData?: () => void;
  /** Called when a subscription could not be renewed; another try follows. */
  onError?: (error: unknown) => void;
}

export interface SubscriptionWatchdog {
  /** Resolves once connected. When that fails there is nothing to watch, and it rejects. */
  start: () => Promise<void>;
  /** To be told of every push with rows. */
  notifyData: () => void;
  destroy: () => void;
}

/**
 * Renews a subscription that has fallen silent. Silence alone proves nothing: the gateway pushes only what changes, and
 * nothing does while markets are closed. So a silent subscription is renewed once, and again only after data has moved
 * or when the connection has been given up.
 */
export function createSubscriptionWatchdog({
  connect,
  onNoData,
  onError,
}: WatchdogOptions): SubscriptionWatchdog {
  let isOver = false;
  let teardown = () => {};
  let timer = 0;
  let pause = QUIET_MS;
  let lastData = 0;
  /** Since the latest connect. The first push answers the subscription, only the next one is movement. */
  let pushes = 0;
  let isRenewal = false;

  async function open(): Promise<void> {
    const end = await connect();
    // The former one stays until then: it may come back before a new one can be had.
    teardown();
    teardown = end;
    if (isOver) end();
  }

  function watch(delay: number): void {
    if (!isOver) timer = window.setTimeout(() => void check(), delay);
  }

  async function renew(): Promise<void> {
    pushes = 0;
    isRenewal = true;
    try {
      await open();
      pause = QUIET_MS;
    } catch (error) {
      if (isOver) return;
      onError?.(error);
      isRenewal = false;
      pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
    }
  }

  async function check(): Promise<void> {
    const rest = lastData + pause - Date.now();
    if (rest > 0) return watch(rest);
    onNoData?.();
    if (!isOver && (!isRenewal || pushes > 1 || isConnectionGivenUp())) await renew();
    watch(pause);
  }

  return {
    async start() {
      await open();
      watch(pause);
    },
    notifyData() {
      pushes += 1;
      lastData = Date.now();
    },
    destroy() {
      isOver = true;
      clearTimeout(timer);
      teardown();
    },
  };
}
