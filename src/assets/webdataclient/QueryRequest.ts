/*
 * Sends one statement to the market worker and delivers a single table, read by a fresh
 * TableReader. The request id is taken before sending, so that destroy can drop the result handler
 * even before the worker has answered.
 */
import type { TableResult } from '../drumo/WorkerMessage';
import { DataRequest } from './DataRequest';
import { TableReader } from './TableReader';

export class QueryRequest extends DataRequest {
  private forget = () => {};

  async query(statement: string): Promise<void> {
    const { market, formatter } = this.workers();
    const { formatType, timeout } = this.options;
    const reader = new TableReader(this.options, formatter);
    const sql = await reader.prepare(statement);
    // Destroyed while the formatter rewrote the statement: nothing has been sent yet, so there is
    // nothing to forget.
    if (this.ended) return;
    const requestId = market.nextId();
    this.forget = () => market.forget(requestId);
    const onResult = (result: TableResult) => {
      this.forget();
      void reader.read(result).then((read) => this.deliver(read));
    };
    await market.request(requestId, 'query', { sql, timeout, formatType }, { onResult });
  }

  async destroy(): Promise<void> {
    this.ended = true;
    this.forget();
  }
}
