import { createScopeLogger } from '../drumo/logging/createScopeLogger';

const log = createScopeLogger('HQFormat.FieldDefConfigManager');
/** By column name in upper case. */
const fieldConfigMap = new Map<string, string>();

/** Which format a column has when the request names none: one table for the whole worker. */
export const FieldDefConfigManager = {
  loadFieldConfig(table: Record<string, string>): void {
    Object.entries(table).forEach(([column, format]) => fieldConfigMap.set(column, format));
    log.debug('field config loaded', { fieldConfigCount: fieldConfigMap.size });
  },

  inferFormatName: (column: string): string | null => fieldConfigMap.get(column.toUpperCase()) || null,
};
