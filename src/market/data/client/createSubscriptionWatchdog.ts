import { connectionState } from './OrvexSession';

const LOOK_MS = 5_000;
/** Without data for this long, a subscription counts as silent. */
const SILENCE_MS = 20_000;
const LONGEST_PAUSE_MS = 30_000;

interface WatchdogOptions {
  /** Opens a fresh subscription and resolves with its end. */
  connect: () => Promise<() => void>;
  /** Called once for each silence. */
  onNoData?: () => void;
  /** Called when a subscription could not be renewed; another try follows. */
  onError?: (error: unknown) => void;
}

export interface SubscriptionWatchdog {
  /** Resolves once connected. When that fails there is nothing to watch, and it rejects. */
  start: () => Promise<void>;
  /** To be told of everything that a subscription brings, be it an empty table or an error. */
  notifyAnswer: () => void;
  /** To be told of every push with rows, after its answer. */
  notifyData: () => void;
  destroy: () => void;
}

/**
 * Opens a subscription anew when the connection has been given up or when it has fallen silent. While the worker tries to
 * reconnect it is left alone: it brings subscriptions back by itself. Silence proves little, since the gateway pushes
 * only what changes, and nothing does while markets are closed. So each silence is answered by one renewal, and by another
 * where that one has got no answer: it may have been lost on a line that stood still.
 */
export function createSubscriptionWatchdog({
  connect,
  onNoData,
  onError,
}: WatchdogOptions): SubscriptionWatchdog {
  let isOver = false;
  let teardown = () => {};
  let timer = 0;
  let pause = LOOK_MS;
  let lastData = 0;
  let isSilent = false;
  let isAnswered = false;
  /** The first rows are the answer, only the next ones show that data moves. */
  let hasRows = false;
  let mayRenew = true;

  async function open(): Promise<void> {
    isAnswered = false;
    hasRows = false;
    const end = await connect();
    if (isOver) return end();
    // The former one stays until now: it may come back before a new one can be had.
    teardown();
    teardown = end;
    lastData = Date.now();
  }

  function watch(): void {
    if (!isOver) timer = window.setTimeout(() => void check(), pause);
  }

  function isDue(): boolean {
    const state = connectionState();
    if (state !== 'open') return state === 'given-up';
    return Date.now() - lastData >= SILENCE_MS && (mayRenew || !isAnswered);
  }

  async function check(): Promise<void> {
    if (!isSilent && Date.now() - lastData >= SILENCE_MS) {
      isSilent = true;
      onNoData?.();
    }
    if (!isOver && isDue()) {
      try {
        await open();
        mayRenew = false;
        pause = LOOK_MS;
      } catch (error) {
        if (!isOver) onError?.(error);
        pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
      }
    }
    watch();
  }

  return {
    async start() {
      await open();
      watch();
    },
    notifyAnswer() {
      isAnswered = true;
    },
    notifyData() {
      if (hasRows) mayRenew = true;
      hasRows = true;
      isSilent = false;
      lastData = Date.now();
    },
    destroy() {
      isOver = true;
      clearTimeout(timer);
      teardown();
    },
  };
}
