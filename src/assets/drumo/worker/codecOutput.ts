import { createScopeLogger } from '../logging/createScopeLogger';
import { isServerDetailEnabled } from '../logging/logPolicy';
import type { ModuleOutput } from '../wasm/CompiledModule';

const PUSH = /\(([^)]+)\)\s+sub_id:(\d+)\s+grp_id:(\d+)\s+inner_sub_id:(\d+)\s+data_size:(\d+)/;

const log = createScopeLogger('Drumo.WASM');

/** What the codec writes goes into the log: its lines about single pushes only where such details are wanted. */
export const codecOutput: ModuleOutput = {
  print(line) {
    if (isServerDetailEnabled())
      log.debug('wasm stdout data detail', () => ({ stdout: line, ...pushFields(line) }));
  },
  printErr: (...parts) => void log.debug('wasm stderr', { message: parts.join(' ') }),
};

function pushFields(line: string) {
  const [, eventType, ...numbers] = PUSH.exec(line) ?? [];
  if (!eventType) return {};
  const [subId, groupId, innerSubId, dataBytes] = numbers.map(Number);
  return { eventType, subId, groupId, innerSubId, dataBytes };
}
