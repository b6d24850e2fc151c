import { tellHost } from '../zlobject';

type PushListener = (...update: unknown[]) => void;

export interface QuoteSelection {
  zoltCodes: unknown;
  conditions: unknown;
}

export interface QuoteSubscription extends QuoteSelection {
  /** Name of the window function that the host calls with each update. */
  callbackName: string;
  onNotify: PushListener;
}

/** The host's subscription id; "" when it offers no push. */
export function subscribe({ callbackName, zoltCodes, conditions, onNotify }: QuoteSubscription): string {
  const host = window.zlobject;
  if (!host?.webSubscribeCreate || !host.webSubscribe) return '';
  try {
    const id = String(host.webSubscribeCreate(callbackName) ?? '');
    host.webSubscribe(id, zoltCodes, conditions);
    Reflect.set(window, callbackName, onNotify);
    return id;
  } catch {
    return '';
  }
}

export function unsubscribe(id: string): void {
  tellHost('webUnsubscribe', id);
}

export function destroySubscription(id: string): void {
  tellHost('webSbuscribeDestroy', id);
}

export const subscribeHQ = (
  callbackName: string,
  selection: QuoteSelection,
  onNotify: PushListener,
): string => subscribe({ ...selection, callbackName, onNotify });

/** A request whose `SubFlag` is "2" cancels an earlier one and takes its callback off the window. */
export function subscribeSpeed(
  callbackName: string,
  hostArgument: unknown,
  request: string,
  onData: PushListener,
): unknown {
  const host = window.zlobject;
  if (!host?.webSpeedRequest) return null;
  try {
    const reply = host.webSpeedRequest(hostArgument, request, callbackName);
    const { SubFlag }: { SubFlag?: unknown } = JSON.parse(request);
    if (SubFlag === '2') {
      Reflect.deleteProperty(window, callbackName);
      return null;
    }
    Reflect.set(window, callbackName, onData);
    return reply ?? null;
  } catch {
    return null;
  }
}

export function destroySpeedSubscription(id: string): void {
  tellHost('webSpeedRequestDestroy', id);
}
