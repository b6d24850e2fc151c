import { tellHost } from '../zlobject';

/** In a plain browser the same pair lives in local storage under "namespace:key". */
const browserKey = (namespace: string, key: string) => `${namespace}:${key}`;

export function getStoredItem(namespace: string, key: string): string | null {
  try {
    const host = window.zlobject;
    if (host?.getData) {
      const value = host.getData(namespace, key);
      return value === undefined || value === null || value === '' ? null : String(value);
    }
  } catch {
    // The browser's copy answers instead.
  }
  try {
    return localStorage.getItem(browserKey(namespace, key));
  } catch {
    return null;
  }
}

export function setStoredItem(namespace: string, key: string, value: string): void {
  if (saveInHost(namespace, key, value)) return;
  try {
    localStorage.setItem(browserKey(namespace, key), value);
  } catch {
    // Full or forbidden: the value lasts no longer than the page.
  }
}

/** The host can't delete; an empty list is its empty value, and reads come back with it. */
export function removeStoredItem(namespace: string, key: string): void {
  if (saveInHost(namespace, key, '[]')) return;
  try {
    localStorage.removeItem(browserKey(namespace, key));
  } catch {
    // Nothing stored, nothing to remove.
  }
}

function saveInHost(namespace: string, key: string, value: string): boolean {
  return tellHost('saveData', namespace, key, value);
}
