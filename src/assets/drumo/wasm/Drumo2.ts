import { codecFunctions } from './codecFunctions';
import { createCompiledModule } from './createCompiledModule';

// A plain script, so that workers of either kind can load it.
Object.assign(globalThis, { Drumo2: createCompiledModule('Drumo2', codecFunctions) });
