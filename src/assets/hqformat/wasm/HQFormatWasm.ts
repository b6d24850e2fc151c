import { createCompiledModule } from '../../drumo/wasm/createCompiledModule';
import { formatFunctions } from './formatFunctions';

// A plain script: web views without module workers load it with importScripts.
Object.assign(globalThis, { HQFormatWasm: createCompiledModule('HQFormatWasm', formatFunctions) });
