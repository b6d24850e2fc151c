import type { DataRequestOptions, QueryResult } from '~/assets/webdataclient/HalvoWebDataClient';
import { requireDataRuntime } from './dataClientBridge';
import { resultError } from './queryTable';

interface TableHandlers {
  /** Every push holds the whole table. */
  onTable: (result: QueryResult) => void;
  /** A push that failed; the subscription goes on. */
  onError?: (error: Error, status: number) => void;
}

/** Opens one subscription to formatted cells and resolves with its end. The data session has to stand. */
export async function subscribeTable(
  statement: string,
  options: DataRequestOptions,
  { onTable, onError }: TableHandlers,
): Promise<() => void> {
  const { SubscribeRequestV2, WebDataClient } = requireDataRuntime();
  const request = new SubscribeRequestV2({
    hqEnable: true,
    formatType: WebDataClient.FormatType.LIST,
    autoResubscribe: true,
    ...options,
  });
  request.onData((result) => {
    const error = resultError(result, 'subscribe');
    if (error) onError?.(error, result.status);
    else onTable(result);
  });
  const end = () => {
    request.onData(() => {});
    request.destroy().catch(() => {});
  };
  try {
    await request.subscribe(statement);
  } catch (error) {
    end();
    throw error;
  }
  return end;
}
