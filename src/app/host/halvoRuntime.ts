import type { HalvoWebDataClient } from '~/assets/webdataclient/HalvoWebDataClient';

declare global {
  interface Window {
    /** Published by the market-data client library. */
    HalvoWebDataClient?: Partial<HalvoWebDataClient>;
  }
}

const LOAD_LIMIT_MS = 15_000;
const COPIED_ATTRIBUTES = ['data-assets-scope', 'data-assets-base-url', 'data-assets-path-mode'];

/** One load for all who ask meanwhile; after a failure the next one tries again. */
let loading: Promise<true> | undefined;

const isLoaded = (): boolean => Boolean(window.HalvoWebDataClient?.WebDataClient);

function appendScript(meta: HTMLMetaElement): Promise<true> {
  return new Promise((resolve, reject) => {
    const address = new URL(meta.content, document.baseURI);
    if (address.origin !== new URL(document.baseURI).origin) {
      throw new Error('Halvo runtime must use application origin');
    }
    const script = document.createElement('script');
    const finish = (failure?: string) => {
      clearTimeout(timer);
      script.onload = null;
      script.onerror = null;
      if (failure) {
        script.remove();
        reject(new Error(failure));
      } else {
        resolve(true);
      }
    };
    const timer = setTimeout(() => finish('Halvo runtime load timed out'), LOAD_LIMIT_MS);
    script.onload = () => finish(isLoaded() ? undefined : 'Halvo runtime exports unavailable');
    script.onerror = () => finish('Halvo runtime load failed');
    script.async = true;
    script.src = address.href;
    for (const name of COPIED_ATTRIBUTES) {
      const value = meta.getAttribute(name);
      if (value) script.setAttribute(name, value);
    }
    script.setAttribute('data-orvex-runtime', 'halvo');
    document.head.appendChild(script);
  });
}

/** Loads the market-data client library that the page names. False when the page names none. */
export async function loadHalvoRuntime(): Promise<boolean> {
  if (isLoaded()) return true;
  if (!loading) {
    const meta = document.querySelector<HTMLMetaElement>('meta[name="orvex-halvo-runtime"]');
    if (!meta) return false;
    loading = appendScript(meta).finally(() => {
      loading = undefined;
    });
  }
  return loading;
}

const ignoreFailure = () => undefined;

/** Runs the loader of a market screen after the library. Without the library the screen shows what it can. */
export async function withHalvoRuntime<T>(load: () => T | Promise<T>): Promise<T> {
  await loadHalvoRuntime().catch(ignoreFailure);
  return load();
}

export function preloadHalvoRuntimeForRoute(hash = window.location.hash): void {
  const route = hash.replace(/^#/, '').replace(/\?.*$/, '').replace(/\/+$/, '');
  if (/^\/(stockHome|assets(\/.*)?)$/.test(route)) loadHalvoRuntime().catch(ignoreFailure);
}

/** Later routes load it with their screens. */
export const startHalvoRuntimeHook = (): void => preloadHalvoRuntimeForRoute();
