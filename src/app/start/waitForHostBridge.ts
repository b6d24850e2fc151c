import { resolveSessionId } from '~/app/net/resolveSessionId';

const POLL_MS = 30;

function hostBridgeReady(): boolean {
  try {
    const host = window.zlobject;
    return (
      typeof host?.shellreq === 'function' &&
      typeof host.getData === 'function' &&
      typeof host.saveData === 'function' &&
      resolveSessionId() !== ''
    );
  } catch {
    return false;
  }
}

/** The host adds its page object and the session while the page already runs; a plain browser has neither. */
export async function waitForHostBridge(timeoutMs = 2000): Promise<boolean> {
  const start = Date.now();
  while (!hostBridgeReady()) {
    if (Date.now() - start >= timeoutMs) return false;
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
  return true;
}
