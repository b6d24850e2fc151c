import { FieldDefConfigManager } from './FieldDefConfigManager';
import type { ColumnOptions } from './FormatMessage';

/** The format of a requested column, in lower case; "" when the page formats it or nothing is known for it. */
export function formatNameOf(column: string, options: ColumnOptions | undefined): string {
  const own = options?.customFormat ? null : FieldDefConfigManager.inferFormatName(column);
  return (options?.hqformat || own || '').toLowerCase();
}
