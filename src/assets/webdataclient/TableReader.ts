import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { TableResult } from '../drumo/WorkerMessage';
import type { DataRequestOptions, QueryResult, QuoteRow } from './HalvoWebDataClient';
import { rawRows } from './rawRows';
import { RowMemory } from './RowMemory';
import type { FormatLink } from './startWorkers';

export const SUCCESS = 0;
export const ERROR = 1;

/** Turns the tables of one request into the rows that its options ask for. */
export class TableReader {
  private readonly memory = new RowMemory();
  private dependencies: Record<string, string[]> = {};
  private readonly options: {
    hqEnable: boolean;
    needFormatFields?: string[];
    formatType?: string;
    langId?: number;
  };

  constructor(
    { hqEnable = false, needFormatFields, formatType, langId }: DataRequestOptions,
    /** Null where no formatter runs: prices then show as plain numbers. */
    private readonly formatter: FormatLink | null,
    /** Names a subscription to the formatter, which then sends only what changed; "" for a single table. */
    private readonly id = '',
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

  private async rowsOf(frame: SerializedTableFrame): Promise<QuoteRow[]> {
    const { formatter } = this;
    if (!formatter || !this.options.hqEnable) return rawRows(frame);
    if (frame.resultSet.recordCount === 0) return [];
    const { dependencies } = this;
    const since = this.id ? { id: this.id, version: this.memory.version } : undefined;
    const request = { ...this.options, serializedData: frame, dependencies, packed: true, since };
    const transfer = [frame.resultSet.dataBuffer];
    const answer = await formatter.request(formatter.nextId(), 'format', request, { transfer });
    if (answer.status !== 0) throw new Error(answer.error);
    return this.memory.update(frame, answer);
  }
}

function failed(code: number, message: string): QueryResult {
  return { status: ERROR, data: { content: [], firstRow: 0, endRow: 0 }, error: { code, message } };
}
