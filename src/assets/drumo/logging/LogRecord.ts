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
  send(record: LogRecord): void | Promise<void>;
}

export function isLogLevel(value: unknown): value is LogLevel {
  return LOG_LEVELS.some((level) => level === value);
}
