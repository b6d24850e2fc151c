import type { Logger } from '../drumo/logging/createLogger';
import type { SerializedMeta } from '../drumo/SerializedTableFrame';
import { compareTables, type TableRecords } from './compareTables';
import type { ChangesRequest, RowChanges, TableDescription } from './FormatMessage';
import type { HQFormatWasmBridge } from './HQFormatWasmBridge';
import { prepareTable, type PreparedTable } from './prepareTable';
import { RecordShape } from './RecordShape';

const MOST = 50;

interface Layout {
  description: string;
  meta: SerializedMeta;
  prepared: PreparedTable;
  shape: RecordShape;
}

interface LiveTable extends TableRecords {
  version: number;
  layout: Layout;
}

/**
 * Formats what changed since the last table of a subscription, which is kept as its page has it. One that was forgotten,
 * or whose rows the page never got, costs no more than a whole table: the version tells.
 */
export class LiveTables {
  /** In order of their last use. */
  private readonly tables = new Map<string, LiveTable>();
  private layoutCount = 0;

  constructor(
    private readonly wasm: HQFormatWasmBridge,
    private readonly log: Logger,
  ) {}

  format({ id, version, description, resultSet }: ChangesRequest): RowChanges {
    const last = id === undefined ? undefined : this.tables.get(id);
    const layout = last?.layout.description === description ? last.layout : this.readLayout(description);
    // Should the module fail, the next table finds nothing to compare with and comes whole.
    if (id !== undefined) this.tables.delete(id);
    const { meta, prepared, shape } = layout;
    const input = { ...prepared, serializedData: { meta, resultSet } };
    // Long texts lie outside the records and can change without them.
    const isKnown = last?.layout === layout && last.version === version && !meta.hasVField;
    const answer: RowChanges = { version: version + 1 };
    if (isKnown) {
      const { places, rowIndexs, ...changed } = compareTables(shape, last, resultSet);
      answer.changes = { places, rowIndexs };
      // The last table's memory is free now.
      if (rowIndexs.length > 0) answer.output = this.wasm.formatTable({ ...input, changed }, last.dataBuffer);
    } else answer.output = this.wasm.formatTable(input);
    if (id !== undefined) this.keep(id, { ...resultSet, version: answer.version, layout });
    return answer;
  }

  private keep(id: string, table: LiveTable): void {
    this.tables.set(id, table);
    if (this.tables.size > MOST) this.tables.delete(this.tables.keys().next().value!);
  }

  private readLayout(description: string): Layout {
    const { meta, options } = JSON.parse(description) as TableDescription;
    this.layoutCount += 1;
    // By this number, which comes first, the module knows the layout again.
    const prepared = prepareTable(meta, options, { layoutId: this.layoutCount }, this.log);
    return { description, meta, prepared, shape: new RecordShape(meta) };
  }
}
