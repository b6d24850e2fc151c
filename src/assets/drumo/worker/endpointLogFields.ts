import type { ConnectionEventMetadata } from '../WorkerMessage';

/** What pages are told of the gateways, in every state of the connection. */
export type EndpointFields = Pick<
  ConnectionEventMetadata,
  'configuredWsEndpoint' | 'connectedWsEndpoint' | 'backupWsEndpointCount'
>;

/** The same for a log record. */
export const endpointLogFields = (fields: EndpointFields): object =>
  globalThis.IS_LATER_BUILD ? wsEndpointLogFields(fields) : fields;

/** Names one gateway where one is meant, and both where the connection leads elsewhere than configured. */
export function wsEndpointLogFields({
  configuredWsEndpoint,
  connectedWsEndpoint,
  backupWsEndpointCount,
}: EndpointFields): object {
  const isElsewhere =
    configuredWsEndpoint && connectedWsEndpoint && configuredWsEndpoint !== connectedWsEndpoint;
  return {
    wsEndpoint: connectedWsEndpoint || configuredWsEndpoint || undefined,
    ...(isElsewhere && { configuredWsEndpoint, connectedWsEndpoint }),
    ...(backupWsEndpointCount > 0 && { backupWsEndpointCount }),
  };
}
