import { codecFunctions } from './codecFunctions';
import { createCompiledModule } from './createCompiledModule';

// A plain script: web views without module workers load it with importScripts.
Object.assign(globalThis, { Drumo2: createCompiledModule('Drumo2', codecFunctions) });
