import { resolveSessionId } from '~/app/net/resolveSessionId';
import { notifySessionRefreshed } from '~/app/net/sessionRefreshNotifier';

declare global {
  interface Window {
    /** Called by the host after it has renewed the session ("1") or failed to. */
    refreshSessionCallback?: (code?: unknown, msg?: unknown) => void;
  }
}

function renewedSessionId(): string | undefined {
  try {
    return resolveSessionId();
  } catch {
    return undefined;
  }
}

function refreshSessionCallback(code?: unknown, msg?: unknown): void {
  try {
    const answer = String(code ?? '');
    notifySessionRefreshed({
      code: answer,
      msg: String(msg ?? ''),
      source: 'native',
      sessionId: answer === '1' ? renewedSessionId() : undefined,
    });
  } catch {
    // The host calls this between other events; nothing here may reach it.
  }
}

/** A host that brought its own callback keeps it. */
export function installRefreshSessionCallback(): void {
  if (typeof window.refreshSessionCallback !== 'function')
    window.refreshSessionCallback = refreshSessionCallback;
}
