import { errorText } from '../errorText';
import { createGatewayLogger } from './createGatewayLogger';

const log = createGatewayLogger('Hibernation', 'hibernation');
const heartbeatLog = createGatewayLogger('Hibernation', 'heartbeat');

const TICK_MS = 10_000;
const TICKS_PER_HEARTBEAT = 3;
/** The wall clock may run this far ahead of the monotonic one between two ticks: that one stops in sleep. */
const TICK_GAP_MS = 30_000;
/** Without data for longer than this by the wall clock, the device may have slept … */
const WALL_SLEEP_MS = 120_000;
/** … which the monotonic clock confirms from here on; below it, somebody has set the time. */
const MONO_SLEEP_MS = 30_000;
const MONO_LOST_MS = 70_000;

interface HibernationCallbacks {
  onHibernationDetected(reason: string): void;
  onSendHeartbeat(): void;
}

const readClocks = () => ({ wall: Date.now(), mono: performance.now() });
const seconds = (ms: number) => Math.round(ms / 1000);

/**
 * Watches a connection that looks open: a phone suspends its workers, and after waking the gateway may long
 * have dropped the socket. Stops itself when it fires.
 */
export class HibernationDetector {
  private timer: ReturnType<typeof setInterval> | undefined;
  private tickCount = 0;
  private lastTick = readClocks();
  private lastData = readClocks();

  constructor(private readonly callbacks: HibernationCallbacks) {}

  start(): void {
    this.stop();
    this.tickCount = 0;
    this.lastTick = this.lastData = readClocks();
    log.debug('hibernation detector started', { tickIntervalMs: TICK_MS, tickGapThreshold: TICK_GAP_MS });
    this.timer = setInterval(() => this.tick(), TICK_MS);
  }

  stop(): void {
    clearInterval(this.timer);
  }

  /** Called for everything that arrives. */
  onActivity(): void {
    this.lastData = readClocks();
  }

  private tick(): void {
    const now = readClocks();
    const loss = this.findLoss(now);
    if (loss) {
      const reason = `${loss}, reconnecting`;
      this.stop();
      log.warn('hibernation detector triggered', { reason });
      this.callbacks.onHibernationDetected(reason);
      return;
    }
    this.lastTick = now;
    this.tickCount++;
    if (this.tickCount % TICKS_PER_HEARTBEAT === 0) this.sendHeartbeat();
  }

  private findLoss(now: ReturnType<typeof readClocks>): string | undefined {
    const wallSpan = now.wall - this.lastData.wall;
    const monoSpan = now.mono - this.lastData.mono;
    const tickGap = now.wall - this.lastTick.wall - (now.mono - this.lastTick.mono);
    if (tickGap > TICK_GAP_MS) return `Hibernation detected (tick gap ${seconds(tickGap)}s)`;
    if (wallSpan > WALL_SLEEP_MS) {
      if (monoSpan >= MONO_SLEEP_MS) {
        return `Hibernation detected (wall ${seconds(wallSpan)}s, mono ${seconds(monoSpan)}s)`;
      }
      log.debug('wall clock jumped but still active, treating as time adjustment', {
        wallSpanMs: wallSpan,
        monoSpanMs: monoSpan,
      });
      return undefined;
    }
    return monoSpan > MONO_LOST_MS ? `Heartbeat lost (mono idle ${seconds(monoSpan)}s)` : undefined;
  }

  private sendHeartbeat(): void {
    try {
      this.callbacks.onSendHeartbeat();
    } catch (error) {
      heartbeatLog.warn('heartbeat send failed', { errorMessage: errorText(error) });
    }
  }
}
