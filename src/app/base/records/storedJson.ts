/** What the device keeps under a key; the fallback where nothing readable is there. */
export function readStoredJson(key: string, fallback: unknown): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null') ?? fallback;
  } catch {
    return fallback;
  }
}

/** Without room, or without leave to use it, the value lasts as long as the page. */
export function writeStoredJson(key: string, value: unknown): void {
  try {
    localStorage.setItem(key, JSON.stringify(value));
  } catch {
    // Nothing is lost that the page needs.
  }
}
