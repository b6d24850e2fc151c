import { askHost, askManagedDocument, hasHostMember, tellHost } from '../zlobject';
import { isClearOfLayers, stepPastLayers } from './layerEntries';

declare global {
  interface Window {
    /** Set by the host: going back is the page's own history. */
    __orvexPageBackOverride?: boolean;
    /** Set by the host on an independent page that has no bridge to ask. */
    __orvexIndependentHistoryInstalled?: boolean;
    /** The bridge of some hosts: methods by name. */
    dsBridge?: {
      call?: (method: string, data: object | string) => unknown;
      hasNativeMethod?: (name: string) => unknown;
    };
  }
}

const isHarmonyPage = (): boolean =>
  askManagedDocument('hasPageBridge') === true &&
  askManagedDocument('getOrvexPageProtocol') === 'harmony-json-v1';

function callDsBridge(method: string): boolean {
  if (typeof window.dsBridge?.call !== 'function') return false;
  try {
    window.dsBridge.call(method, {});
    return true;
  } catch {
    return false;
  }
}

function goBackNow(): boolean {
  if (window.__orvexPageBackOverride) {
    window.history.back();
    return true;
  }
  const handler = window.webkit?.messageHandlers?.orvexAssistantBack;
  if (typeof handler?.postMessage === 'function') {
    try {
      handler.postMessage({});
      return true;
    } catch {
      return false;
    }
  }
  return hasHostMember('popvc') ? tellHost('popvc') : callDsBridge('JSInterface.popvc');
}

/** Lets the host take the user back to its previous page. False when it can't: the router goes back then. */
export function nativeGoBack(): boolean {
  if (isClearOfLayers()) return goBackNow();
  // Too late for an answer, so this also does what the caller would do next.
  stepPastLayers(() => {
    if (!goBackNow()) window.history.back();
  });
  return true;
}

/** Closes a page that the host has opened on its own. False when this isn't one, or the host keeps it open. */
export function closeIndependentPage(): boolean {
  if (isHarmonyPage()) return askManagedDocument('closeOrvexPage') === true;
  if (askHost('getOrvexPageProtocol') === 'android-json-v1') {
    return askHost('isOrvexIndependentPage') === true && askHost('closeOrvexPage') === true;
  }
  return callDsBridge('JSInterface.closeOrvexPage');
}

export function isIndependentPage(): boolean {
  if (isHarmonyPage()) return askManagedDocument('isOrvexIndependentPage') === true;
  if (hasHostMember('isOrvexIndependentPage')) return askHost('isOrvexIndependentPage') === true;
  return window.__orvexIndependentHistoryInstalled === true;
}

/** Closes a page that the host has opened on its own, else lets the host go back. False when there is no way. */
export const leavePage = (): boolean => closeIndependentPage() || nativeGoBack();

/** The router numbers the page's entries from 0. One whose address the host has changed itself has no number. */
export const isFirstScreen = (): boolean => (window.history.state as { idx?: unknown } | null)?.idx === 0;
