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
    const [market, formatter] = await Promise.all([
      startMarketWorker(this.assets),
      startFormatWorker(this.assets).catch((error: unknown) => {
        console.warn('[HalvoWebDataClient] quotes stay unformatted:', error);
        return null;
      }),
    ]);
    market.onNews = (event) => this.follow(event);
    await market.request(market.nextId(), 'init', settings);
    return { market, formatter };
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
        this.connected = false;
        this.givenUp = true;
        const { fatalReason = 'unknown', errorMessage = '' } = data as {
          fatalReason?: string;
          errorMessage?: string;
        };
        const event = { fatalReason, connectionSource: 'gateway', message: errorMessage };
        this.fatalCallbacks.forEach((callback) => callback(event));
      }
    }
  }

  /** The gateway answers on the page's own host. Without a scheme the worker would insist on a secure connection. */
  private settings(sessionKey: string): ConnectionSettings {
    const { host, protocol } = window.location;
    return { sessionKey, halvoAsPool: protocol === 'http:' ? `ws://${host}` : host };
  }
}
