/*
 * Creates the gateway client for a page, choosing between two classes by the build flag. The first
 * call also logs a package record, and a mode other than "page" ends in an exception before a
 * client exists.
 */
import { DetailedWSClient } from './DetailedWSClient';
import type { GatewayClient, GatewayOptions } from './GatewayClient';
import { HQBaseWSClient } from './HQBaseWSClient';
import { createGatewayLogger } from './createGatewayLogger';

const packageLog = createGatewayLogger('Package', 'package');
const log = createGatewayLogger('Factory', 'connection');

/**
 * Lives as long as the module, so later calls skip the package record, even if the first one
 * threw.
 */
let isAnnounced = false;

/** Connects at once. "page" is the only mode that a browser has. */
export function createWSClient(mode: string, options: GatewayOptions): GatewayClient {
  if (!isAnnounced) {
    isAnnounced = true;
    packageLog.info('wsclient package loaded', {
      packageName: 'wsclient',
      buildDate: globalThis.IS_LATER_BUILD ? '20260826132334' : '20260811195120',
      entry: 'browser',
    });
  }
  const { endpoint, backupEndpoints = [] } = options;
  log.debug('create wsclient requested', { mode, endpoint, hasFailoverCallback: backupEndpoints.length > 0 });
  if (mode !== 'page') {
    log.warn('unsupported browser wsclient mode', { mode });
    throw new Error(`Unsupported browser wsclient mode: ${mode}`);
  }
  return globalThis.IS_LATER_BUILD ? new DetailedWSClient(options) : new HQBaseWSClient(options);
}
