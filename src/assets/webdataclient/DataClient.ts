import type { ConnectionSettings, WorkerSystemEvent } from '../drumo/WorkerMessage';
import type { FatalEvent } from './HalvoWebDataClient';
import { startFormatWorker, startMarketWorker, type FormatLink, type MarketLink } from './startWorkers';

interface Workers {
  market: MarketLink;
  /** Null where it can't run. */
  formatter: FormatLink | null;
}

/** The page's workers and what is known of the connection behind them. */
export class DataClient {
  connected = false;
  /** Set once both workers have started. */
  workers: Workers | null = null;
  readonly fatalCallbacks: ((event: FatalEvent) => void)[] = [];
  private starting: Promise<Workers> | null = null;
  private formatter: Promise<FormatLink | null> | null = null;
  /** The connection has been given up: only a forced reconnect makes another attempt. */
  private givenUp = false;

  constructor(
    /** Address of the folder that holds the workers' folders. */
    private readonly assets: string,
  ) {}

  /** Starts the workers and opens the connection; a later page joins the one that is there. */
  async start(sessionKey: string): Promise<void> {
    const settings = this.settings(sessionKey);
    this.starting ??= this.startWorkers(settings);
    try {
      this.workers = await this.starting;
    } catch (error) {
      this.starting = null;
      throw error;
    }
    await this.open('connect', settings);
  }

  async restart(sessionKey: string): Promise<void> {
    if (!this.workers) return this.start(sessionKey);
    await this.open('reconnect', { ...this.settings(sessionKey), force: this.givenUp });
  }

  private async startWorkers(settings: ConnectionSettings): Promise<Workers> {
    // Outlives a market worker that has to be replaced.
    this.formatter ??= startFormatWorker(this.assets).catch((error: unknown) => {
      console.warn('[HalvoWebDataClient] quotes stay unformatted:', error);
      return null;
    });
    const [market, formatter] = await Promise.all([startMarketWorker(this.assets), this.formatter]);
    market.onNews = (event) => this.follow(event);
    market.followLife(() => this.loseWorker());
    await market.request(market.nextId(), 'init', settings);
    return { market, formatter };
  }

  /** The next start gets a new worker; whoever has subscriptions is told, and opens them there. */
  private loseWorker(): void {
    this.workers = null;
    this.starting = null;
    this.fail('worker_silent', 'the worker is silent');
  }

  private async open(
    type: 'connect' | 'reconnect',
    settings: ConnectionSettings & { force?: boolean },
  ): Promise<void> {
    const { market } = this.workers!;
    await market.request(market.nextId(), type, settings);
    this.connected = true;
    this.givenUp = false;
  }

  private follow({ eventType, data }: WorkerSystemEvent): void {
    switch (eventType) {
      case 'connection-recovered':
        this.connected = true;
        this.givenUp = false;
        return;
      case 'connection-lost':
        this.connected = false;
        return;
      case 'connection-fatal': {
        const { fatalReason = 'unknown', errorMessage = '' } = data as {
          fatalReason?: string;
          errorMessage?: string;
        };
        this.fail(fatalReason, errorMessage);
      }
    }
  }

  private fail(fatalReason: string, message: string): void {
    this.connected = false;
    this.givenUp = true;
    const connectionSource = fatalReason === 'worker_silent' ? 'worker' : 'gateway';
    this.fatalCallbacks.forEach((callback) => callback({ fatalReason, connectionSource, message }));
  }

  /** The gateway answers on the page's own host. Without a scheme the worker would insist on a secure connection. */
  private settings(sessionKey: string): ConnectionSettings {
    const { host, protocol } = window.location;
    return { sessionKey, halvoAsPool: protocol === 'http:' ? `ws://${host}` : host };
  }
}
