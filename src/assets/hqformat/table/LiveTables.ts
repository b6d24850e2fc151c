import type { Logger } from '../../drumo/logging/createLogger';
import type { SerializedMeta } from '../../drumo/SerializedTableFrame';
import { compareTables, type TableRecords } from './compareTables';
import type { ChangesRequest, RowChanges, TableDescription } from '../FormatMessage';
import type { HQFormatWasmBridge } from '../bridge/HQFormatWasmBridge';
import { prepareTable, type PreparedTable } from './prepareTable';
import { RecordShape } from './RecordShape';

interface Layout {
  meta: SerializedMeta;
  prepared: PreparedTable;
  /** Made for the second table: by then the module has accepted the description. */
  shape?: RecordShape;
}

interface LiveTable extends TableRecords {
  layout: Layout;
}

/** Formats what changed since the last table of a subscription, which is kept as its page has it. */
export class LiveTables {
  private readonly tables = new Map<string, LiveTable>();
  private layoutCount = 0;

  constructor(
    private readonly wasm: HQFormatWasmBridge,
    private readonly log: Logger,
  ) {}

  format({ id = '', description, resultSet }: ChangesRequest): RowChanges {
    const last = description ? undefined : this.tables.get(id);
    const layout = description ? this.readLayout(description) : last?.layout;
    if (!layout) throw new Error('the table has no description');
    // Should the module fail, the page describes its next table, which then comes whole.
    this.tables.delete(id);
    const { meta, prepared } = layout;
    const input = { ...prepared, serializedData: { meta, resultSet } };
    const answer: RowChanges = {};
    // Long texts lie outside the records and can change without them.
    if (last && !meta.hasVField) {
      const { places, rowIndexs, ...changed } = compareTables(
        (layout.shape ??= new RecordShape(meta)),
        last,
        resultSet,
      );
      answer.changes = { places, rowIndexs };
      // The last table's memory is free now.
      if (rowIndexs.length > 0) answer.output = this.wasm.formatTable({ ...input, changed }, last.dataBuffer);
    } else answer.output = this.wasm.formatTable(input);
    const { dataBuffer, recordCount } = resultSet;
    if (id) this.tables.set(id, { dataBuffer, recordCount, layout });
    return answer;
  }

  forget(id: string): void {
    this.tables.delete(id);
  }

  private readLayout({ meta, options }: TableDescription): Layout {
    this.layoutCount += 1;
    // By this number, which comes first, the module knows the layout again.
    const prepared = prepareTable(meta, options, { layoutId: this.layoutCount }, this.log);
    return { meta, prepared };
  }
}
