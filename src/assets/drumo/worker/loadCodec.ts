/*
 * Loads the WebAssembly module Drumo2, runs its Init and wraps the module as the Codec that
 * callers work with. Start and end are logged, the end with its cost in milliseconds; a failure on
 * the way is logged too and then thrown on, so the caller still has to handle it.
 */
import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { withoutQuery } from '../logging/logFields';
import { loadModuleFactory } from '../wasm/loadModuleFactory';
import { workerFolder } from '../wasm/workerFolder';
import { codecOutput } from './codecOutput';
import { createCodec, type Codec } from './createCodec';

const log = createScopeLogger('Drumo.WASM');

export async function loadCodec(): Promise<Codec> {
  const currentScript = withoutQuery(self.location.href);
  log.debug('wasm init start', { currentScript });
  const start = performance.now();
  const cost = () => Number((performance.now() - start).toFixed(2));
  // False outside later builds, and spreading false into a record adds no fields.
  const loader = globalThis.IS_LATER_BUILD && { wasmModuleUrl: `${workerFolder('wasm')}Drumo2.js` };
  try {
    if (loader) log.debug('wasm module import start', { currentScript, ...loader });
    const createModule = await loadModuleFactory('Drumo2');
    if (loader) log.debug('wasm module import completed', loader);
    const module = await createModule(globalThis.IS_LATER_BUILD ? codecOutput : undefined);
    // Takes no arguments and its result isn't read, so only a throw leads to the catch below.
    module.ccall('Init', null, [], []);
    log.debug('wasm init completed', { ...loader, cost: cost() });
    return createCodec(module);
  } catch (error) {
    log.error('wasm init failed', { errorMessage: errorText(error), cost: cost() });
    throw error;
  }
}
