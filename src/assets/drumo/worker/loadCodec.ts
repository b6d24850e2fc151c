import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { withoutQuery } from '../logging/logFields';
import type { ModuleFactory } from '../wasm/CompiledModule';
import { createCodec, type Codec } from './createCodec';

const log = createScopeLogger('Drumo.WASM');

/** The codec's loader lies in the folder `wasm` beside the built worker, or below `assets` seen from its source. */
export async function loadCodec(): Promise<Codec> {
  log.debug('wasm init start');
  const start = performance.now();
  const cost = () => Number((performance.now() - start).toFixed(2));
  try {
    const script = self.location.href;
    const folder = new URL(script.includes('/assets/') ? './wasm/' : '../assets/wasm/', script).href;
    const wasmModuleUrl = `${folder}Drumo2.js`;
    log.debug('wasm module import start', { currentScript: withoutQuery(script), wasmModuleUrl });
    // iOS 14 can't import modules into a worker: the loader is a plain script with a global of its name.
    importScripts(wasmModuleUrl);
    log.debug('wasm module import completed', { wasmModuleUrl });
    const { Drumo2: create } = globalThis as { Drumo2?: ModuleFactory };
    if (!create) throw new Error('Drumo2.js has no module');
    const module = await create({ locateFile: (name) => folder + name });
    module.ccall('Init', null, [], []);
    log.debug('wasm init completed', { wasmModuleUrl, cost: cost() });
    return createCodec(module);
  } catch (error) {
    log.error('wasm init failed', { errorMessage: errorText(error), cost: cost() });
    throw error;
  }
}
