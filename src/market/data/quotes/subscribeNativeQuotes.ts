import { isRecord, listOf, textOf } from '~/app/base/records/read';
import { subscribeHQ, unsubscribeHQ } from '~/app/host/hostBridge';
import { speedActions } from '~/chat/engine/store/speedSlice';

// For hosts that push quotes by themselves. The screens get theirs from the market-data worker instead.

interface NativeSelection {
  zoltCodes: string[];
  conditions: unknown;
}

/** The host's subscription id; "" where it has no push. */
export function createNativeQuoteSubscription(
  callbackName: string,
  selection: NativeSelection,
  notify: (...update: unknown[]) => void,
): string {
  const id = subscribeHQ(callbackName, selection, notify);
  console.log(id ? `创建hq.Rtd订阅: ${id}成功` : 'hq.Rtd订阅方法未注入');
  return id;
}

export function cancelNativeQuoteSubscription(id: string): void {
  unsubscribeHQ(id);
  console.log(`hq.Rtd反订阅:${id}`);
}

/** Some hosts hand over records, others their JSON. */
function recordsIn(update: unknown): { zoltCode: string }[] {
  let records = update;
  if (typeof update === 'string') {
    try {
      records = JSON.parse(update);
    } catch {
      return [];
    }
  }
  return listOf(records).flatMap((record) => {
    const zoltCode = isRecord(record) ? textOf(record.zoltCode) : '';
    return zoltCode ? { ...(record as object), zoltCode } : [];
  });
}

let count = 0;

/** Keeps the latest quotes of these securities in the store. Returns the end of it. */
export function subscribeNativeQuotes(
  selection: NativeSelection,
  dispatch: (action: { type: string; payload?: unknown }) => unknown,
): () => void {
  count += 1;
  const id = createNativeQuoteSubscription(`orvexNativeQuotes${count}`, selection, (update) => {
    dispatch(speedActions.updataStockMarketData(recordsIn(update)));
  });
  if (!id) return () => {};
  dispatch(speedActions.updataStockMarketRequuest(selection.zoltCodes));
  return () => cancelNativeQuoteSubscription(id);
}
