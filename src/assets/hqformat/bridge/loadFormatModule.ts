import type { CompiledModule, ModuleFactory } from '../../drumo/wasm/CompiledModule';
import { workerFolder } from '../workerFolder';

/** Loads the formatting module from the folder `wasm` beside the worker. */
export async function loadFormatModule(): Promise<CompiledModule> {
  const folder = workerFolder('wasm');
  // iOS 14 can't import modules into a worker: the loader is a plain script with a global of its name.
  importScripts(`${folder}HQFormatWasm.js`);
  const { HQFormatWasm: create } = globalThis as { HQFormatWasm?: ModuleFactory };
  if (!create) throw new Error('HQFormatWasm.js has no module');
  return create({ locateFile: (name) => folder + name });
}
