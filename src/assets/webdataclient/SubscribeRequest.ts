import { putBackKnownFields } from '../drumo/repeatedFields';
import type { TableResult } from '../drumo/WorkerMessage';
import { DataRequest } from './DataRequest';
import { TableReader } from './TableReader';

/** Subscriptions of this page. The worker outlives the page, so they are ended by hand when it goes. */
const armed = new Set<SubscribeRequest>();

export class SubscribeRequest extends DataRequest {
  private statement = '';
  private reader: TableReader | null = null;
  /** Ends what runs at the worker. */
  private disarm: () => Promise<void> = async () => {};
  private reading = false;
  private waiting: TableResult | null = null;

  async subscribe(statement: string): Promise<void> {
    await this.disarm();
    this.endReading();
    const { formatter } = this.workers();
    this.reader = new TableReader(this.options, formatter, formatter?.nextId());
    this.statement = await this.reader.prepare(statement);
    if (this.ended) return;
    armed.add(this);
    await this.arm();
  }

  async destroy(): Promise<void> {
    this.ended = true;
    armed.delete(this);
    this.endReading();
    await this.disarm();
  }

  private endReading(): void {
    this.waiting = null;
    this.reader?.end();
    this.reader = null;
  }

  /** The page is put aside: it may come back, or never. */
  pause(): void {
    void this.disarm().catch(() => {});
  }

  resume(): void {
    void this.arm().catch((error: unknown) => console.warn('[HalvoWebDataClient]', error));
  }

  private async arm(): Promise<void> {
    const { market } = this.workers();
    const { formatType, autoResubscribe } = this.options;
    const requestId = market.nextId();
    const complete = putBackKnownFields();
    const created = market.request(
      requestId,
      'subscribe',
      { action: 'create', sql: this.statement, formatType, autoResubscribe, keepsFields: true },
      {
        onResult: (result) => {
          complete(result);
          void this.take(result);
        },
      },
    );
    let over = false;
    // Also works before the worker has answered: the subscription ends as soon as its id is known.
    this.disarm = async () => {
      if (over) return;
      over = true;
      market.forget(requestId);
      const answer = await created.catch(() => null);
      if (answer)
        await market.request(market.nextId(), 'subscribe', { action: 'delete', subId: answer.sub_id });
    };
    await created;
  }

  /** While one table is read, only the newest of those that arrive waits. */
  private async take(result: TableResult): Promise<void> {
    this.waiting = result;
    if (this.reading) return;
    this.reading = true;
    try {
      while (this.waiting && this.reader) {
        const { reader, waiting } = this;
        this.waiting = null;
        const read = await reader.read(waiting);
        if (reader === this.reader) this.deliver(read);
      }
    } finally {
      // A receiver that throws misses one table, not all that follow.
      this.reading = false;
    }
  }
}

export function followPage(page: Window): void {
  page.addEventListener('pagehide', () => armed.forEach((request) => request.pause()));
  page.addEventListener('pageshow', ({ persisted }) => {
    if (persisted) armed.forEach((request) => request.resume());
  });
}
