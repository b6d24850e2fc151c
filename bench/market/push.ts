import type { TableResult } from '../../src/assets/drumo/WorkerMessage';

/** A table as it comes in from the gateway: a result frame, or the same as JSON. */
export type Received = Uint8Array<ArrayBuffer> | string;

/** What the worker sends on, with the moment at which it had the table. */
export type Push = { start: number } & ({ result: TableResult } | { json: string });
