import { loadHalvoRuntime } from '~/app/host/halvoRuntime';
import { isDataRuntimeAvailable } from './dataClientBridge';
import { keepTrying } from './keepTrying';
import { RefusedStatement } from './queryTable';

const waiting = new Set<() => void>();
let stopTrying: (() => void) | undefined;

const tellAll = () => {
  for (const tell of waiting) tell();
};

async function load(): Promise<() => void> {
  if (!(await loadHalvoRuntime())) throw new RefusedStatement('The page names no market-data library');
  tellAll();
  return () => {};
}

/** Tries to load the library as long as anybody waits for it, and tells when it is there or won't come. */
export function followDataRuntime(tell: () => void): () => void {
  if (isDataRuntimeAvailable()) return () => {};
  waiting.add(tell);
  stopTrying ??= keepTrying(load, (error) => error instanceof RefusedStatement && tellAll());
  return () => {
    waiting.delete(tell);
    if (waiting.size) return;
    stopTrying?.();
    stopTrying = undefined;
  };
}

/** For questions that are asked once; what comes after it tells whether the library has come. */
export const awaitDataRuntime = (): Promise<void> =>
  new Promise((resolve) => {
    if (isDataRuntimeAvailable()) {
      resolve();
      return;
    }
    const end = followDataRuntime(() => {
      end();
      resolve();
    });
  });
