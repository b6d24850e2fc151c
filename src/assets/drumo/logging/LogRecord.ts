/** From the most severe to the most talkative. */
export const LOG_LEVELS = ['error', 'warn', 'info', 'debug', 'trace'] as const;

export type LogLevel = (typeof LOG_LEVELS)[number];

export interface LogRecord {
  /** Milliseconds since the epoch. */
  time: number;
  scope: string;
  level: LogLevel;
  message: string;
  data?: unknown;
}

export interface LogTransport {
  send(records: LogRecord[]): void | Promise<void>;
}

/** The kind of global scope a record comes from. */
export type LogRuntime = 'sharedworker' | 'worker' | 'main';

/** Records on their way from a worker to a page, which takes over storing or uploading them. */
export interface LogBatch {
  app: 'drumo' | 'hqformat';
  runtime: LogRuntime;
  /** Whom the records of the shared worker concern: the worker as a whole, or one page. */
  ownership?: 'sharedworker-global' | 'page';
  records: LogRecord[];
}

export type LogRecordsMessage = { messageType: 'log-records' } & LogBatch;
