/** A folder beside the built worker, or below `assets` seen from its source. */
export function workerFolder(name: 'wasm' | 'config'): string {
  const script = self.location.href;
  return new URL(script.includes('/assets/') ? `./${name}/` : `../assets/${name}/`, script).href;
}
