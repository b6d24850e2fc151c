import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { withoutQuery } from '../logging/logFields';
import { loadCompiledModule } from '../wasm/loadCompiledModule';
import { createCodec, type Codec } from './createCodec';

const log = createScopeLogger('Drumo.WASM');

export async function loadCodec(): Promise<Codec> {
  log.debug('wasm init start', { currentScript: withoutQuery(self.location.href) });
  const start = performance.now();
  const cost = () => Number((performance.now() - start).toFixed(2));
  try {
    const module = await loadCompiledModule('Drumo2');
    module.ccall('Init', null, [], []);
    log.debug('wasm init completed', { cost: cost() });
    return createCodec(module);
  } catch (error) {
    log.error('wasm init failed', { errorMessage: errorText(error), cost: cost() });
    throw error;
  }
}
