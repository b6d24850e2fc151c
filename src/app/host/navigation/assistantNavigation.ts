/** A target for the chat page of another web view, which finds it in the storage that both share. */
interface PendingNavigation {
  path: string;
  createdAt: number;
}

/** Carries the state of the conversation too; `state` is for the chat page to read. */
export interface AssistantHandoff extends PendingNavigation {
  state?: unknown;
}

type Navigate<Options> = (path: string, options?: Options) => void;

declare global {
  interface Window {
    __orvexAssistantNavigation?: unknown;
  }
}

const NAVIGATION_KEY = 'orvex:pending-assistant-navigation';
const HANDOFF_KEY = 'orvex:tools-market-assistant-handoff';
const VALID_FOR_MS = 120_000;
const CHAT_PATH = /^\/zoltGPT([/?]|$)/;

/**
 * Gives a chat address to the assistant page that the host has open, and switches there. Only one of the two records
 * is left: the chat page follows either, and a second one would lead it away again later.
 */
export function handOffToOpenAssistant(url: string, handoff?: AssistantHandoff): boolean {
  const handler = window.webkit?.messageHandlers?.orvexOpenAssistantTab;
  if (!handler?.postMessage) return false;
  const path = handoff?.path ?? url.slice(url.indexOf('#') + 1);
  const [key, otherKey] = handoff ? [HANDOFF_KEY, NAVIGATION_KEY] : [NAVIGATION_KEY, HANDOFF_KEY];
  try {
    localStorage.removeItem(otherKey);
    localStorage.setItem(key, JSON.stringify(handoff ?? { path, createdAt: Date.now() }));
    if (handler.postMessage({ url, path }) !== false) return true;
  } catch {
    // Taken back below; the caller then navigates in this page.
  }
  forget(key);
  return false;
}

function forget(key: string): void {
  try {
    localStorage.removeItem(key);
  } catch {
    // Storage that can't be used holds nothing.
  }
}

/** Returns true when an open assistant page took the target, else navigates here. */
export function navigateOrReuseAssistant<Options>(target: {
  path: string;
  navigate: Navigate<Options>;
  navigateOptions?: Options;
}): boolean {
  const { path, navigate, navigateOptions } = target;
  if (handOffToOpenAssistant(`${window.location.href.split('#')[0]}#${path}`)) return true;
  if (navigateOptions) navigate(path, navigateOptions);
  else navigate(path);
  return false;
}

/** The target that another page left for this one, once; "" when there is none or it is stale. */
export function consumePendingAssistantNavigation(): string {
  try {
    const handed = window.__orvexAssistantNavigation;
    delete window.__orvexAssistantNavigation;
    const stored = handed ? null : localStorage.getItem(NAVIGATION_KEY);
    if (!handed && !stored) return '';
    forget(NAVIGATION_KEY);
    const pending: Partial<PendingNavigation> = handed ?? JSON.parse(stored ?? '');
    const age = Date.now() - Number(pending.createdAt);
    const isValid = typeof pending.path === 'string' && CHAT_PATH.test(pending.path);
    return isValid && age >= 0 && age <= VALID_FOR_MS ? (pending.path ?? '') : '';
  } catch {
    forget(NAVIGATION_KEY);
    return '';
  }
}
