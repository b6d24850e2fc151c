import { ConsoleTransport } from './ConsoleTransport';
import type { LogLevel, LogTransport } from './LogRecord';
import { LogUploadTransport } from './LogUploadTransport';
import { createLogger, type Logger } from './createLogger';
import { effectiveLogLevel } from './logPolicy';
import { SharedLogRelay } from './sharedLogRelays';
import { WorkerLogRelay } from './WorkerLogRelay';

/** By the first word of the scope. The upload comes last: it is the one that may fail. */
const TRANSPORTS = {
  Drumo: [ConsoleTransport, SharedLogRelay, new LogUploadTransport('drumo')],
  WSClient: [ConsoleTransport, new LogUploadTransport('wsclient')],
  HQFormat: [ConsoleTransport, WorkerLogRelay, new LogUploadTransport('hqformat')],
} satisfies Record<string, LogTransport[]>;

export type LogScope = `${keyof typeof TRANSPORTS}.${string}`;

/** A component's logger. It follows the level that the pages set, and starts afresh when that changes. */
export function createScopeLogger(scope: LogScope): Logger {
  const [library] = scope.split('.') as [keyof typeof TRANSPORTS];
  let current: { level: LogLevel; logger: Logger } | undefined;

  const logger = () => {
    const level = effectiveLogLevel(scope);
    if (current?.level !== level) {
      current = { level, logger: createLogger(scope, level, TRANSPORTS[library]) };
    }
    return current.logger;
  };

  return {
    error: (message, data) => logger().error(message, data),
    warn: (message, data) => logger().warn(message, data),
    info: (message, data) => logger().info(message, data),
    debug: (message, data) => logger().debug(message, data),
    trace: (message, data) => logger().trace(message, data),
    getRecords: () => logger().getRecords(),
  };
}
