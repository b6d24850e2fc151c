/** Keeps the workers' compiled modules on the device. Everything works without it, only the next start is slower. */
export async function registerFileCache(assets: string): Promise<void> {
  // On plain http, which is a developer's machine, files change without a new stamp.
  if (!('serviceWorker' in navigator) || window.location.protocol !== 'https:') return;
  try {
    const { waiting } = await navigator.serviceWorker.register(`${assets}webdataclientserviceworker.js`, {
      scope: assets,
    });
    // A newer one drops the files of older builds, which nothing asks for any more.
    waiting?.postMessage({ type: 'SKIP_WAITING' });
  } catch (error) {
    console.warn('[HalvoWebDataClient] no file cache:', error);
  }
}
