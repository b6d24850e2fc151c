import type { DataClient } from './DataClient';
import type { DataRequestOptions, QueryResult, ResultCallback } from './HalvoWebDataClient';

/** What queries and subscriptions have in common: one receiver of results, and an end. */
export abstract class DataRequest {
  protected ended = false;
  private callback: ResultCallback | null = null;

  constructor(
    private readonly client: DataClient,
    protected readonly options: DataRequestOptions,
  ) {}

  onData(callback: ResultCallback): () => void {
    this.callback = callback;
    return () => {
      if (this.callback === callback) this.callback = null;
    };
  }

  protected deliver(result: QueryResult): void {
    if (!this.ended) this.callback?.(result);
  }

  protected workers() {
    const { workers } = this.client;
    if (!workers) throw new Error('the market-data client has not been started');
    return workers;
  }
}
