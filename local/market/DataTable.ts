import type { ColumnKind, Value } from './frames';

/** A table of its own that the gateway answers beside quotes and histories. */
export interface DataTable<Source> {
  columns: Record<string, ColumnKind>;
  rows(source: Source): Record<string, Value>[];
}
