type HostCallback = (...args: unknown[]) => void;

declare global {
  interface Window {
    /** The host changed settings for the registration named first. */
    onOrvexSettingsChanged?: HostCallback;
    /** All values are to be read again. */
    onOrvexSettingsInvalidated?: HostCallback;
  }
}

/** Every store of the page by its registration id; they share one pair of window callbacks. */
const registrations = new Map<string, () => void>();
let restoreCallbacks: (() => void) | undefined;

function installCallbacks(): () => void {
  const earlierChanged = window.onOrvexSettingsChanged;
  const earlierInvalidated = window.onOrvexSettingsInvalidated;
  const onChanged: HostCallback = (id, ...rest) => {
    registrations.get(String(id))?.();
    earlierChanged?.(id, ...rest);
  };
  const onInvalidated: HostCallback = (...args) => {
    for (const refresh of registrations.values()) refresh();
    earlierInvalidated?.(...args);
  };
  window.onOrvexSettingsChanged = onChanged;
  window.onOrvexSettingsInvalidated = onInvalidated;
  return () => {
    // Whoever installed a callback over ours keeps it.
    if (window.onOrvexSettingsChanged === onChanged) window.onOrvexSettingsChanged = earlierChanged;
    if (window.onOrvexSettingsInvalidated === onInvalidated)
      window.onOrvexSettingsInvalidated = earlierInvalidated;
  };
}

/** Calls `refresh` when the host reports changed settings. Returns the way out. */
export function registerForHostChanges(id: string, refresh: () => void): () => void {
  restoreCallbacks ??= installCallbacks();
  registrations.set(id, refresh);
  return () => {
    registrations.delete(id);
    if (registrations.size > 0) return;
    restoreCallbacks?.();
    restoreCallbacks = undefined;
  };
}
