import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import { compareTables, type TableChanges, type TableRecords } from './compareTables';
import type { TableVersion } from './FormatMessage';
import type { PreparedTable } from './prepareTable';
import { RecordShape } from './RecordShape';

const MOST = 50;
const UNKNOWN = -1;

interface LastTable extends TableRecords {
  version: number;
  shape: RecordShape;
  prepared: PreparedTable;
}

interface Comparison {
  changes: TableChanges;
  prepared: PreparedTable;
  /** The last table's memory, which is free now. */
  spare: ArrayBuffer;
}

/**
 * The last table of each live subscription, as its page has it. One that was forgotten, or whose rows the page never
 * got, costs no more than a whole table: the version tells.
 */
export class LastTables {
  /** In order of their last use. */
  private readonly tables = new Map<string, LastTable>();

  /** What is new since the page's rows; undefined when everything is. */
  compare(
    { id, version }: TableVersion,
    { meta, resultSet, dict }: SerializedTableFrame,
  ): Comparison | undefined {
    const last = this.tables.get(id);
    if (!last) return undefined;
    const isCurrent = last.version === version;
    // Until `keep` says otherwise: should formatting fail, the next table comes whole.
    last.version = UNKNOWN;
    // Long texts and dictionaries lie outside the records and can change without them.
    if (!isCurrent || meta.hasVField || dict || !last.shape.fits(meta)) return undefined;
    const table = { buffer: resultSet.dataBuffer, count: resultSet.recordCount };
    return { changes: compareTables(last.shape, last, table), prepared: last.prepared, spare: last.buffer };
  }

  /** The page gets this table's rows under the version that is returned. */
  keep(
    { id, version }: TableVersion,
    { meta, resultSet }: SerializedTableFrame,
    prepared: PreparedTable,
  ): number {
    const last = this.tables.get(id);
    const next = {
      version: version + 1,
      prepared,
      shape: last?.shape.fits(meta) ? last.shape : new RecordShape(meta),
      buffer: resultSet.dataBuffer,
      count: resultSet.recordCount,
    };
    this.tables.delete(id);
    this.tables.set(id, next);
    if (this.tables.size > MOST) this.tables.delete(this.tables.keys().next().value!);
    return next.version;
  }
}
