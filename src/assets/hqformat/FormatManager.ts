/*
 * Answers the requests of the quote-format worker by joining the formatting module, the column
 * formats and the tables of live subscriptions. One bridge to the module is shared by everything
 * here, so `initialize` has to succeed before formatting can. A whole-table request passes a size
 * guard, has its row numbers cleaned, is prepared and then goes to the bridge. Tables that a page
 * follows take the other way, through `LiveTables`. Type queries turn the bridge's bare results
 * into answers with a `success` flag.
 */
import { errorText } from '../drumo/errorText';
import { createScopeLogger } from '../drumo/logging/createScopeLogger';
import { formatRequestLogFields } from '../drumo/logging/formatLogFields';
import { isFormatDetailEnabled } from '../drumo/logging/logPolicy';
import { type ConfigData, fetchConfigData } from './fetchConfigData';
import { FieldDefConfigManager } from './FieldDefConfigManager';
import type {
  ChangesRequest,
  CodeInfo,
  FormatRequest,
  FormatRequests,
  FormatResult,
  PreprocessRequest,
  RowChanges,
} from './FormatMessage';
import { HQFormatWasmBridge } from './bridge/HQFormatWasmBridge';
import { LiveTables } from './table/LiveTables';
import { prepareTable } from './table/prepareTable';
import { preprocessRequestSQL } from './statement/preprocessRequestSQL';

/** Of a table that is formatted whole. Above this, its page has to name the rows that it shows. */
const MOST_WHOLE_TABLE_BYTES = 10_485_760;

const log = createScopeLogger('HQFormat.FormatManager');

/** Does the work of the quote-format worker. */
export class FormatManager {
  private readonly wasm = new HQFormatWasmBridge();
  /**
   * Has to stand below `wasm`: initializers run in order, and this one reads the bridge.
   */
  private readonly liveTables = new LiveTables(this.wasm, log);

  /** Goes on without configuration files, but not without the formatting module. */
  async initialize(enableMsgpack: boolean): Promise<boolean> {
    log.debug('format manager init start', { enableMsgpack });
    try {
      const [isLoaded, config] = await Promise.all([this.wasm.initialize(), fetchConfigData(enableMsgpack)]);
      // The bridge reports failure as false. Throwing brings that into the same `catch` as a
      // failed fetch.
      if (!isLoaded) throw new Error('WASM模块初始化失败');
      this.useConfig(config);
      log.debug('format manager init completed');
      return true;
    } catch (error) {
      log.error('format manager init failed', { errorMessage: errorText(error) });
      return false;
    }
  }

  /** Fetches the configuration anew, for the module that is there. */
  async loadConfigs(enableMsgpack = true): Promise<void> {
    this.useConfig(await fetchConfigData(enableMsgpack));
  }

  private useConfig(config: ConfigData | null): void {
    // Without new configuration, whatever was loaded earlier stays in use.
    if (!config) return;
    try {
      this.wasm.loadConfigDataMsgPack(config.codeCategoryData, config.formatColumnData);
      // Entries are added or overwritten, never removed: a column missing from a newer table keeps
      // its earlier format.
      FieldDefConfigManager.loadFieldConfig(config.fieldDefConfigData);
    } catch (error) {
      log.error('config load to wasm failed', { errorMessage: errorText(error) });
      // In `initialize` this leads to false; in `loadConfigs` it rejects the caller's promise.
      throw error;
    }
  }

  setWasmDebugEnabled(enabled: boolean): void {
    // May come before `initialize`: the bridge remembers the wish and applies it once the module
    // is loaded.
    this.wasm.setDebugEnabled(enabled);
  }

  preprocessRequestSQL(request: PreprocessRequest) {
    return preprocessRequestSQL(request, (formatNames) => this.wasm.getBatchDependencies(formatNames));
  }

  getHQTypeByCodeInfo(codeInfo: CodeInfo): FormatRequests['getHQTypeByCodeInfo']['answer'] {
    const hqType = this.wasm.getHQTypeByCodeInfo(codeInfo);
    return hqType === undefined ? { success: false, error: 'HQType 查询失败' } : { success: true, hqType };
  }

  getBatchHQTypesByCodeInfo(items: CodeInfo[]): FormatRequests['getBatchHQTypesByCodeInfo']['answer'] {
    const hqTypes = this.wasm.getBatchHQTypesByCodeInfo(items);
    // The bridge drops answers that aren't texts. With 3 items and 2 types nobody could tell which
    // item went without, so the types are handed over but marked as failed.
    if (hqTypes.length === items.length) return { success: true, hqTypes };
    return { success: false, hqTypes, error: 'HQType 批量查询结果数量不匹配' };
  }

  formatChanges(request: ChangesRequest): RowChanges {
    // Exceptions pass through to the caller here, unlike in `formatSerializedData`.
    return this.liveTables.format(request);
  }

  forgetTable(id: string): void {
    this.liveTables.forget(id);
  }

  /**
   * A refusal is an answer too; rows that the module failed to format are missing from it. `trace` names the page's
   * query in the log.
   */
  formatSerializedData(request: FormatRequest, trace: object): FormatResult {
    // A function, so that the fields needn't be gathered before a message or a refusal asks for
    // them.
    const fields = () => ({ ...trace, ...formatRequestLogFields(request) });
    try {
      if (globalThis.IS_LATER_BUILD && isTooLarge(request)) return refuseWholeTable(fields());
      if (!request.needFormatFields) log.error('format request missing needFormatFields', fields);
      if (isFormatDetailEnabled()) log.debug('field cache build start', fields);
      const { serializedData, rowIndexs: asked, ...options } = request;
      // An absent or empty list means the whole table. A list with only invalid rows becomes empty
      // here and is refused below, so that it isn't mistaken for the whole table.
      const rowIndexs = asked?.length ? this.cleanRows(request, trace) : undefined;
      if (rowIndexs?.length === 0) return { status: 1, error: '过滤后 rowIndexs 为空（所有索引都无效）' };
      const prepared = prepareTable(serializedData.meta, options, { rowIndexs }, log);
      const outcome = this.wasm.formatSerializedData({ ...prepared, serializedData, rowIndexs });
      if (!outcome.success) log.error('format wasm call failed', { ...trace, errorMessage: outcome.error });
      if (isFormatDetailEnabled()) log.debug('format request completed', fields);
      // A failed module call is an outcome, not an exception, so it also ends here, with status 0
      // and no rows.
      return { status: 0, data: outcome.data ?? [], processedRowIndexs: rowIndexs };
    } catch (error) {
      const errorMessage = errorText(error);
      log.error('format request failed', { ...fields(), errorMessage });
      return { status: 1, error: errorMessage };
    }
  }

  /** Each row of the table once, in ascending order. */
  private cleanRows({ rowIndexs = [], serializedData }: FormatRequest, trace: object): number[] {
    const { recordCount } = serializedData.resultSet;
    // With 5 records, [4, 1, 4, -1, 9] becomes [1, 4]. The sort needs its comparison, since by
    // default 10 would come before 9 as text.
    const rows = Array.from(new Set(rowIndexs))
      .filter((row) => row >= 0 && row < recordCount)
      .sort((a, b) => a - b);
    const counts = { ...trace, rawCount: rowIndexs.length, recordCount };
    if (rows.length === 0) log.warn('format row indexes empty after filter', counts);
    else log.info('format row indexes filtered', { ...counts, keptCount: rows.length });
    return rows;
  }
}

/**
 * Exactly 10,485,760 bytes still pass. An empty row list counts as the whole table, as it does
 * when formatting.
 */
const isTooLarge = ({ rowIndexs = [], serializedData }: FormatRequest) =>
  rowIndexs.length === 0 && serializedData.resultSet.dataBuffer.byteLength > MOST_WHOLE_TABLE_BYTES;

function refuseWholeTable(fields: { dataBufferBytes?: number }): FormatResult {
  const maxDataBufferBytes = MOST_WHOLE_TABLE_BYTES;
  log.warn('format request rejected by full format guard', { ...fields, maxDataBufferBytes });
  const sizes = `dataBufferBytes=${fields.dataBufferBytes}, maxDataBufferBytes=${maxDataBufferBytes}`;
  // The flag sets this refusal apart from the others, which have status 1 as well.
  return { status: 1, error: `HQFormat 全量格式化输入超过安全阈值: ${sizes}`, rejectedByGuard: true };
}
