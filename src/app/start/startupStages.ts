export interface StartupStage {
  stage: string;
  details?: Record<string, string>;
  /** Milliseconds since the page began to load. */
  at: number;
}

declare global {
  interface Window {
    __orvexStartupStages?: StartupStage[];
    __orvexStartupHandlersInstalled?: boolean;
  }
}

/** The log that support reads when a phone doesn't start; it must never be the reason for that itself. */
export function logStartupStage(stage: string, details?: Record<string, string>): void {
  try {
    (window.__orvexStartupStages ??= []).push({ stage, details, at: Math.round(performance.now()) });
  } catch {
    // A frozen or replaced log is no reason to stop.
  }
}

/** The stack where there is one, else whatever the thrown value says of itself. */
export function describeError(error: unknown): string {
  if (error === null || error === undefined || error === '') return '';
  const { stack, message } = Object(error) as { stack?: unknown; message?: unknown };
  return String(stack || message || error);
}

/** Stay for the life of the page, so that errors after the start are logged too. */
export function installStartupErrorHooks(): void {
  if (window.__orvexStartupHandlersInstalled) return;
  window.__orvexStartupHandlersInstalled = true;
  window.addEventListener('error', (event) => {
    const stack = (event.error as Error | null)?.stack;
    logStartupStage('window.error', { message: event.message || '', error: stack || event.filename || '' });
  });
  window.addEventListener('unhandledrejection', ({ reason }) => {
    logStartupStage('window.unhandledrejection', { reason: describeError(reason) });
  });
}
