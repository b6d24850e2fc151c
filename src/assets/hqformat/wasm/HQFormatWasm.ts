import { createCompiledModule } from '../../drumo/wasm/createCompiledModule';
import { formatFunctions } from './formatFunctions';

// A plain script, so that workers of either kind can load it.
Object.assign(globalThis, { HQFormatWasm: createCompiledModule('HQFormatWasm', formatFunctions) });
