/*
 * Fetches the configuration files side by side from the worker's `config` folder. The result is
 * complete or null: null stands for a disabled format, a bad status, a failed request or an
 * unreadable body. Callers therefore need no catch for a failed download, only a check for null.
 */
import { errorText } from '../drumo/errorText';
import { createScopeLogger } from '../drumo/logging/createScopeLogger';
import { workerFolder } from '../drumo/wasm/workerFolder';

export interface ConfigData {
  /** MessagePack, read by the formatting module alone. */
  codeCategoryData: Uint8Array;
  formatColumnData: Uint8Array;
  /** Format names by column. */
  fieldDefConfigData: Record<string, string>;
}

const log = createScopeLogger('HQFormat.FormatManager');

/** All three files or none: rules of different builds don't go together. */
export async function fetchConfigData(enableMsgpack: boolean): Promise<ConfigData | null> {
  const configUrl = workerFolder('config');
  log.debug('config fetch start', { configUrl, enableMsgpack });
  if (!enableMsgpack) return null;
  try {
    // The order matters, as the answers are picked by position below.
    const names = ['CodeCategory.dat', 'FormatColumn.dat', 'FieldDefConfig.json'];
    log.debug('config files fetch start', { fileUrls: names.map((name) => configUrl + name) });
    const files = await Promise.all(names.map((name) => fetch(configUrl + name)));
    log.debug('config files fetched', { statuses: files.map(({ status }) => status) });
    // `fetch` resolves even for a 404, so the status has to be checked before a body is taken for
    // configuration.
    if (!files.every(({ ok }) => ok)) return null;
    // Broken JSON rejects here and ends in the catch, like a lost connection.
    const [codeCategory, formatColumn, fieldDefConfigData] = await Promise.all([
      files[0].arrayBuffer(),
      files[1].arrayBuffer(),
      files[2].json() as Promise<Record<string, string>>,
    ]);
    log.debug('config files parsed', {
      codeCategoryBytes: codeCategory.byteLength,
      formatColumnBytes: formatColumn.byteLength,
    });
    return {
      codeCategoryData: new Uint8Array(codeCategory),
      formatColumnData: new Uint8Array(formatColumn),
      fieldDefConfigData,
    };
  } catch (error) {
    log.warn('messagepack config fetch failed', { configUrl, errorMessage: errorText(error) });
    return null;
  }
}
