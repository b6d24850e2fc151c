import type { HalvoWebDataClient } from '~/assets/webdataclient/HalvoWebDataClient';

/** The market-data library's members, each absent where it didn't load. Asked anew each time: it may come late. */
export const dataClientBridge = (): Partial<HalvoWebDataClient> => window.HalvoWebDataClient ?? {};

const FUNCTIONS = [
  'QueryRequestV2',
  'SubscribeRequestV2',
  'initWebDataClient',
  'reconnectWebDataClient',
  'isConnectedV2',
  'isInitializedV2',
] as const;

const isComplete = (client: Partial<HalvoWebDataClient>): client is HalvoWebDataClient =>
  FUNCTIONS.every((name) => typeof client[name] === 'function') &&
  client.WebDataClient?.CallbackStatus?.SUCCESS !== undefined &&
  client.WebDataClient.FormatType?.LIST !== undefined;

/** Without all of the library, screens show no quotes and ask for none. */
export const isDataRuntimeAvailable = (): boolean => isComplete(dataClientBridge());

export function requireDataRuntime(): HalvoWebDataClient {
  const client = dataClientBridge();
  if (!isComplete(client)) throw new Error('Halvo runtime unavailable');
  return client;
}
