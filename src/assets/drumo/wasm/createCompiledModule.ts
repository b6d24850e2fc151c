/*
 * Makes an object that is called like a compiled module out of a binary's memory and a table of
 * functions. The factory loads the binary and hands its memory to `callable`, which the tests also
 * use directly.
 */
import type { CompiledModule, ModuleFactory } from './CompiledModule';
import { ModuleMemory } from './ModuleMemory';

export type ModuleFunctions = Record<string, (...args: number[]) => number | void>;

/**
 * The factory of a module whose binary holds the memory and whose logic stands in `functions`. Those see only
 * numbers and bytes, as compiled code would: callers notice no difference when it moves into the binary.
 */
export function createCompiledModule(
  name: string,
  functions: (memory: ModuleMemory) => ModuleFunctions,
): ModuleFactory {
  return async ({ locateFile }) => {
    const response = await fetch(locateFile(`${name}.wasm`));
    if (!response.ok) throw new Error(`${name}.wasm answered ${response.status}`);
    // Instantiating from bytes, unlike streaming, doesn't depend on the media type the server
    // sends.
    const { instance } = await WebAssembly.instantiate(await response.arrayBuffer());
    return callable(new ModuleMemory(instance.exports.memory as WebAssembly.Memory), functions);
  };
}

export function callable(
  memory: ModuleMemory,
  functions: (memory: ModuleMemory) => ModuleFunctions,
): CompiledModule {
  const table = functions(memory);
  const decoder = new TextDecoder();
  return {
    // A getter, because growth replaces the array; a plain property would keep the old, detached
    // one.
    get HEAPU8() {
      return memory.bytes;
    },
    _malloc: (bytes) => memory.take(bytes),
    _free: (pointer) => memory.release(pointer),
    UTF8ToString: (pointer) =>
      pointer === 0 ? '' : decoder.decode(memory.bytes.subarray(pointer, memory.bytes.indexOf(0, pointer))),
    ccall(name, _returns, _types, args) {
      const call = table[name];
      if (!call) throw new Error(`The module has no function ${name}`);
      const lent: number[] = [];
      try {
        const numbers = args.map((arg) => {
          if (typeof arg === 'number') return arg;
          const pointer = memory.take(arg.length);
          if (pointer === 0) throw new Error('The module has no memory left');
          // Noted before the copy, so that `finally` releases it whatever fails later.
          lent.push(pointer);
          memory.bytes.set(arg, pointer);
          return pointer;
        });
        return call(...numbers) ?? 0;
      } finally {
        // Frees only the lent arguments, also after an error. A result buffer isn't among them and
        // stays until the caller releases it.
        lent.forEach((pointer) => memory.release(pointer));
      }
    },
  };
}
