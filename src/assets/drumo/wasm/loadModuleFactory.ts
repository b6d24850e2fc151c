import type { CompiledModule, ModuleFactory, ModuleOutput } from './CompiledModule';
import { workerFolder } from './workerFolder';

/** Loads a module's loader script, which leaves the module's factory in the global scope under its name. */
export async function loadModuleFactory(
  name: string,
): Promise<(output?: ModuleOutput) => Promise<CompiledModule>> {
  const folder = workerFolder('wasm');
  const script = `${folder}${name}.js`;
  try {
    importScripts(script);
  } catch (error) {
    // A host's own library may start the worker as a module, which can only import. On iOS 14 no worker can.
    if (!(error instanceof TypeError)) throw error;
    await import(/* webpackIgnore: true */ script);
  }
  const create = (globalThis as Record<string, unknown>)[name] as ModuleFactory | undefined;
  if (!create) throw new Error(`${name}.js has no module`);
  return (output) => create({ locateFile: (file) => folder + file, ...output });
}
