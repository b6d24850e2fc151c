/*
 * Wraps the scope logger of the logging folder for one component of the gateway client. The
 * returned methods, one per level, add the library name and the category to the fields of a call
 * before they pass it on.
 */
import type { LogLevel } from '../logging/LogRecord';
import { createScopeLogger } from '../logging/createScopeLogger';

type Category =
  | 'auth'
  | 'protocol'
  | 'connection'
  | 'reconnect'
  | 'failover'
  | 'heartbeat'
  | 'hibernation'
  | 'rpc'
  | 'sequence'
  | 'queue'
  | 'package';

type Fields = Record<string, unknown>;

/** The records of the gateway client carry a category, by which they are searched. */
export function createGatewayLogger(component: string, category: Category) {
  const logger = createScopeLogger(`WSClient.${component}`);
  // The caller's fields are spread last, so a field named `library` or `category` replaces the
  // value set here.
  const methodOf =
    (level: LogLevel) =>
    (message: string, fields: Fields = {}) =>
      void logger[level](message, { library: 'wsclient', category: `wsclient.${category}`, ...fields });
  return {
    error: methodOf('error'),
    warn: methodOf('warn'),
    info: methodOf('info'),
    debug: methodOf('debug'),
    trace: methodOf('trace'),
  };
}
