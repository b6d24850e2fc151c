const STORAGE_KEY = 'orvex_debug_mode';
/** Forgotten debug modes end by themselves. */
const LIFETIME_MS = 30 * 60 * 1000;

/** Written by the hidden test centre; brings the in-page console and the model tiers. */
export function getDebugMode(): { value: boolean } {
  try {
    const { value, timestamp } = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}');
    return { value: value === true && Date.now() - timestamp < LIFETIME_MS };
  } catch {
    return { value: false };
  }
}

export function setDebugMode(value: boolean): void {
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ value, timestamp: Date.now() }));
}

/** Switches for developers exist in no build that users get. */
export const isDevelopmentSwitchAvailable = (): boolean => false;
