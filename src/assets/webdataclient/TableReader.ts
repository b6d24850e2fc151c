import { FieldType } from '../drumo/fieldType';
import type { SerializedField, SerializedMeta, SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { TableResult } from '../drumo/WorkerMessage';
import type { Dependencies, TableDescription } from '../hqformat/FormatMessage';
import type { DataRequestOptions, QueryResult, QuoteRow } from './HalvoWebDataClient';
import { rawRows } from './rawRows';
import { RowMemory } from './RowMemory';
import type { FormatLink } from './startWorkers';

export const SUCCESS = 0;
export const ERROR = 1;

/** Turns the tables of one request into the rows that its options ask for. */
export class TableReader {
  private readonly memory = new RowMemory();
  private dependencies: Dependencies = {};
  private readonly options: {
    hqEnable: boolean;
    needFormatFields?: string[];
    formatType?: string;
    langId?: number;
  };
  /** Of the last table. */
  private meta: SerializedMeta | null = null;

  constructor(
    { hqEnable = false, needFormatFields, formatType, langId }: DataRequestOptions,
    /** Null where no formatter runs: prices then show as plain numbers. */
    private readonly formatter: FormatLink | null,
    /** Names a subscription to the formatter, which then sends only what changed; absent for a single table. */
    private readonly id?: string,
  ) {
    // The formatter knows columns by their names in lower case.
    const fields = needFormatFields && {
      needFormatFields: needFormatFields.map((name) => name.toLowerCase()),
    };
    this.options = { hqEnable, formatType, langId, ...fields };
  }

  /** The statement to send: it asks for every column that the formats need. */
  async prepare(statement: string): Promise<string> {
    if (!this.formatter || !this.options.hqEnable) return statement;
    const { hqEnable, needFormatFields } = this.options;
    const prepared = await this.formatter.request(this.formatter.nextId(), 'preprocessSql', {
      sql: statement,
      hqEnable,
      needFormatFields,
    });
    this.dependencies = prepared.dependencies;
    return prepared.sql;
  }

  async read({ success, serializedData: frame, errCode, errInfo }: TableResult): Promise<QueryResult> {
    if (!success || !frame) return failed(errCode, errInfo);
    const firstRow = frame.rowBegin;
    const endRow = firstRow + frame.resultSet.recordCount - 1;
    try {
      const content = await this.rowsOf(frame);
      return { status: SUCCESS, data: { content, firstRow, endRow } };
    } catch (error) {
      return failed(-1, error instanceof Error ? error.message : String(error));
    }
  }

  /** No further tables come. */
  end(): void {
    const { formatter, id, options } = this;
    if (formatter && options.hqEnable && id !== undefined)
      void formatter.request(formatter.nextId(), 'forgetTable', { id });
  }

  private async rowsOf(frame: SerializedTableFrame): Promise<QuoteRow[]> {
    const { formatter, dependencies } = this;
    const { meta, resultSet } = frame;
    if (!formatter || !this.options.hqEnable) return rawRows(frame);
    if (resultSet.recordCount === 0) return [];
    const requestId = formatter.nextId();
    const transfer = [resultSet.dataBuffer];
    if (meta.fields.some(isSpecial)) {
      const request = { ...this.options, serializedData: frame, dependencies };
      const {
        status,
        data = [],
        error,
      } = await formatter.request(requestId, 'format', request, { transfer });
      if (status === 0 && data.length === resultSet.recordCount) return data;
      throw new Error(error ?? 'the table could not be formatted');
    }
    const description = this.isKnown(meta)
      ? undefined
      : ({ meta, options: { ...this.options, dependencies } } satisfies TableDescription);
    const request = { id: this.id, description, resultSet };
    // Should anything fail, the next table is described again and comes whole.
    this.meta = null;
    const changes = await formatter.request(requestId, 'formatChanges', request, { transfer });
    const rows = this.memory.update(meta.fields, changes);
    this.meta = meta;
    return rows;
  }

  /** Whether the formatter has the last table, and that was laid out in the same way. */
  private isKnown(meta: SerializedMeta): boolean {
    return this.id !== undefined && this.meta !== null && isSameLayout(meta, this.meta);
  }
}

/** Cells that the formatter fills in only where it sends whole rows. */
const isSpecial = ({ fieldType }: SerializedField) =>
  fieldType === FieldType.kDict || fieldType === FieldType.kThumbNail;

/** While the columns are as before, every table has the same list of them. */
const isSameLayout = (a: SerializedMeta, b: SerializedMeta) =>
  a.fields === b.fields && a.recordSize === b.recordSize && a.hasVField === b.hasVField;

function failed(code: number, message: string): QueryResult {
  return { status: ERROR, data: { content: [], firstRow: 0, endRow: 0 }, error: { code, message } };
}
