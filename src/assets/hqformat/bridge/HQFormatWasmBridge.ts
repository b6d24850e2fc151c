/*
 * Calls the functions of the WebAssembly formatting module for code that deals in objects and byte
 * arrays. Inputs are copied into module memory and passed as pairs of pointer and length; an
 * answer that comes as a pointer is a frame, whose content is copied out. JSON queries and table
 * formatting share these two steps, but a table's sizes are checked first. Until `initialize` has
 * loaded the module, such calls throw internally. Queries turn that into undefined or an empty
 * list and `formatSerializedData` into an outcome, while `formatTable` passes it on.
 */
import { errorText } from '../../drumo/errorText';
import { formatInputLogFields } from '../../drumo/logging/formatLogFields';
import { isFormatDetailEnabled, slowFormatThresholdMs } from '../../drumo/logging/logPolicy';
import { createScopeLogger } from '../../drumo/logging/createScopeLogger';
import type { CompiledModule, ModuleOutput } from '../../drumo/wasm/CompiledModule';
import { loadModuleFactory } from '../../drumo/wasm/loadModuleFactory';
import { drainDebugLogs } from './drainDebugLogs';
import type { FormattedRow } from '../FormattedCell';
import type { SerializedField, SerializedMeta, SerializedTableFrame } from '../../drumo/SerializedTableFrame';
import type { TableChanges } from '../table/compareTables';
import type { CodeInfo } from '../FormatMessage';
import type { PreparedTable } from '../table/prepareTable';
import { readFormattedRows } from '../table/readFormattedRows';
import { readSpecialColumns } from '../table/readSpecialColumns';

/** An owned flag and the whole length stand before what the module answers. */
const FRAME_HEAD = 5;

const log = createScopeLogger('HQFormat.WASM');
const encoder = new TextEncoder();
const decoder = new TextDecoder();
/**
 * Stands in for the second part of an input that has none, and adds no bytes.
 */
const NOTHING = new Uint8Array(0);
/** What the module says in passing is its own affair; its complaints aren't. */
const output: ModuleOutput = {
  print() {},
  printErr: (...parts) => void log.warn('wasm stderr', { message: parts.join(' ') }),
};
/**
 * Milliseconds with at most two decimals, as a number: 12.3456 becomes 12.35.
 */
const since = (start: number) => Number((performance.now() - start).toFixed(2));

/**
 * With `changed`, its records are sent in place of the table's buffer. `resultSet` is still
 * needed, because the checks before the call read it.
 */
export interface FormatInput extends PreparedTable {
  serializedData: Pick<SerializedTableFrame, 'meta' | 'resultSet' | 'dict'>;
  /** Also named in `formatConfigJson`. */
  rowIndexs?: number[];
  /** Only these rows and columns, and what is made from them. */
  changed?: ChangedRecords;
}

type ChangedRecords = Pick<TableChanges, 'records' | 'changedColumns'>;

/** Bytes for the module, what to say when it has no room for them, and perhaps more bytes behind the first. */
type Input = [bytes: Uint8Array, failure: string, end?: Uint8Array];

type Outcome = { success: true; data: FormattedRow[] } | { success: false; data: null; error: string };

/** The worker's only access to the formatting module: carries data in and answers out, and frees every buffer. */
export class HQFormatWasmBridge {
  private wasmModule: CompiledModule | undefined;
  /**
   * What was last asked for, even while there is no module to tell.
   */
  private wasmDebugEnabled = false;
  /**
   * What the module last accepted. It starts as undefined so that the first value is sent even
   * when it is false.
   */
  private appliedWasmDebugEnabled: boolean | undefined;

  async initialize(): Promise<boolean> {
    if (this.wasmModule) {
      if (globalThis.IS_LATER_BUILD) log.debug('wasm init skipped', { reason: 'alreadyInitialized' });
      return true;
    }
    const start = performance.now();
    try {
      log.debug('wasm module import start');
      const createModule = await loadModuleFactory('HQFormatWasm');
      this.wasmModule = await createModule(globalThis.IS_LATER_BUILD ? output : undefined);
      // Has to follow the assignment above, for without a module the wish is only stored. A
      // failure in it is logged there and doesn't fail the loading.
      this.setDebugEnabled(this.wasmDebugEnabled);
      log.debug('wasm init completed', { cost: since(start) });
      return true;
    } catch (error) {
      log.error('wasm init failed', { errorMessage: errorText(error) });
      // When loading failed, `wasmModule` is still undefined, so a later call tries again.
      return false;
    }
  }

  setDebugEnabled(enabled: boolean): void {
    this.wasmDebugEnabled = enabled;
    if (!this.wasmModule || enabled === this.appliedWasmDebugEnabled) return;
    try {
      this.wasmModule.ccall('setDebugEnabled', null, ['number'], [enabled ? 1 : 0]);
      // Set only after the call went through: a failed attempt is repeated when the same value is
      // asked for again.
      this.appliedWasmDebugEnabled = enabled;
      log.debug('wasm debug state applied', { enabled });
    } catch (error) {
      log.warn('wasm debug state apply failed', { enabled, errorMessage: errorText(error) });
    }
  }

  loadConfigDataMsgPack(codeCategory: Uint8Array, formatColumn: Uint8Array): boolean {
    const start = performance.now();
    const sizes = { codeCategoryBytes: codeCategory.length, formatColumnBytes: formatColumn.length };
    log.debug('wasm config load start', sizes);
    try {
      const inputs: Input[] = [
        [codeCategory, '代码分类内存分配失败'],
        [formatColumn, '格式化列内存分配失败'],
      ];
      // This function answers with a status instead of a pointer, so there is no frame to take or
      // release. The order of the inputs is the order of its arguments.
      const success = this.call('loadConfigDataMsgPack', inputs) === 1;
      log.debug('wasm config load completed', { ...sizes, success, cost: since(start) });
      return success;
    } catch (error) {
      log.error('wasm config load failed', { ...sizes, errorMessage: errorText(error) });
      return false;
    }
  }

  /** For each format the columns it needs; nothing when the module fails. */
  getBatchDependencies(formatNames: string[]): string[][] {
    try {
      // The answer is matched to `formatNames` by position, not by name.
      const answer = this.ask('getBatchDependencies', { formatNames }) as { dependencies?: string[][] };
      const dependencies = answer.dependencies ?? [];
      log.debug('wasm dependency query completed', () => ({
        dependencies: formatNames.map((name, index) => `${name}:${(dependencies[index] ?? []).join('|')}`),
      }));
      return dependencies;
    } catch (error) {
      log.error('wasm dependency query failed', { errorMessage: errorText(error) });
      return [];
    }
  }

  getHQTypeByCodeInfo(codeInfo: CodeInfo): string | undefined {
    const answer = this.callJsonBufferFunction('getHQTypeByCodeInfo', codeInfo, { inputCount: 1 });
    // `answer` is undefined after a failure and could be null as parsed JSON; neither can be
    // destructured.
    const { hqType } = (answer ?? {}) as { hqType?: unknown };
    return typeof hqType === 'string' ? hqType : undefined;
  }

  /**
   * The list can be shorter than `items`, or empty after a failure. Compare the lengths before
   * pairing them by index.
   */
  getBatchHQTypesByCodeInfo(items: CodeInfo[]): string[] {
    const context = { inputCount: items.length };
    const answer = this.callJsonBufferFunction('getBatchHQTypesByCodeInfo', { items }, context);
    const { hqTypes } = (answer ?? {}) as { hqTypes?: unknown };
    return Array.isArray(hqTypes) ? hqTypes.filter((type) => typeof type === 'string') : [];
  }

  formatSerializedData(input: FormatInput): Outcome {
    try {
      // The whole `buffer` may be read because no `spare` is passed: it was then allocated in
      // exactly the size of the content.
      const data = this.format(input, ({ buffer }) => {
        const rows = readFormattedRows(
          buffer,
          input.fieldCache.map(({ lowFieldName }) => lowFieldName),
        );
        // Works on the rows just read, so it comes second. `formatTable` hands out the bytes
        // without this step.
        readSpecialColumns(rows, input);
        return rows;
      });
      return { success: true, data };
    } catch (error) {
      return { success: false, data: null, error: errorText(error) };
    }
  }

  /** The rows as the module wrote them, in `spare` when that is large enough. */
  formatTable(input: FormatInput, spare?: ArrayBuffer): ArrayBuffer {
    // A reused `spare` is returned in its full length. If it has 1,000 bytes and the rows take
    // 600, the last 400 are left from before, so the buffer's length doesn't tell where the rows
    // end.
    return this.format(input, ({ buffer }) => buffer, spare);
  }

  /**
   * The common path of both formatting methods, which differ in what `read` makes of the bytes.
   * Reading happens inside the `try`, so its time counts towards the cost and its exceptions are
   * logged like those of the module.
   */
  private format<Data>(
    input: FormatInput,
    read: (output: Uint8Array<ArrayBuffer>) => Data,
    spare?: ArrayBuffer,
  ): Data {
    const start = performance.now();
    const fields = () => formatInputLogFields(input);
    if (isFormatDetailEnabled()) log.debug('wasm format start', fields);
    try {
      const output = this.callFormat(input, spare);
      const outputBytes = output.length;
      const data = read(output);
      const cost = since(start);
      const slowThreshold = slowFormatThresholdMs();
      // Slow calls are reported even when details are switched off; a cost equal to the threshold
      // already counts as slow.
      if (cost >= slowThreshold)
        log.warn('wasm format completed', { ...fields(), outputBytes, cost, slowThreshold });
      else if (isFormatDetailEnabled())
        log.debug('wasm format completed', { ...fields(), outputBytes, cost, slowThreshold });
      this.drainDebugReportLogs(() => ({ callType: 'formatTableFrameV2', ...fields(), outputBytes, cost }));
      return data;
    } catch (error) {
      this.drainDebugReportLogs(() => ({ callType: 'formatTableFrameV2', ...fields(), failed: true }));
      log.error('wasm format failed', { ...fields(), errorMessage: errorText(error), cost: since(start) });
      throw error;
    }
  }

  private callFormat(
    { serializedData: { meta, resultSet }, changed, metaJson, formatConfigJson }: FormatInput,
    spare?: ArrayBuffer,
  ): Uint8Array<ArrayBuffer> {
    // Renamed because `dataSize` and `vDataSize` below mean what is sent, which is less than the
    // table when only changes go out.
    const { dataBuffer, recordCount, dataSize: recordBytes, vDataSize: textBytes } = resultSet;
    const { fields, recordSize } = meta;
    // Collected rather than thrown one by one, so that the error names every problem. For example,
    // 10 records of 40 bytes need a `dataSize` of at least 400, and with 50 bytes of texts a
    // buffer of at least 450. A buffer without bytes is refused too.
    const problems = [
      !dataBuffer?.byteLength && 'dataBuffer 为空',
      fields.some((field) => endOf(field) > recordSize) && 'recordSize 短于字段',
      fields.some(({ dataOffset }) => dataOffset < 0) && 'dataOffset 为负',
      typeof recordCount !== 'number' && 'halvoConfigJson.recordCount 不是数字',
      // The module would go on reading: the next record, texts, or what earlier tables have left behind.
      dataBuffer?.byteLength < recordBytes + textBytes && 'dataBuffer 短于数据',
      recordBytes < recordCount * recordSize && 'dataSize 短于记录',
    ].filter(Boolean);
    if (problems.length > 0) throw new Error(`输入验证失败: ${problems.join(', ')}`);

    // The sizes have to describe the bytes that are really sent: 3 changed records of 40 bytes
    // give a `recordCount` of 3 and a `dataSize` of 120, however long the table is.
    const size = changed ? sizeOf(changed, meta) : resultSet;
    const { dataSize, vDataSize } = size;
    const config = {
      recordCount: size.recordCount,
      dataSize,
      vDataSize,
      dict: null,
      ...(changed && { changedOnly: true }),
    };
    // The bits of the changed columns travel directly behind the records in one allocation. For a
    // whole table the `Uint8Array` is only a view, so the single copy is the one into module
    // memory.
    const pointer = this.call('formatTableFrameV2', [
      [changed?.records ?? new Uint8Array(dataBuffer), '分配 dataBuffer 内存失败', changed?.changedColumns],
      [metaJson, '分配 metaJson 内存失败'],
      [toJson(config), '分配 halvoConfigJson 内存失败'],
      [formatConfigJson, '分配 formatConfigJson 内存失败'],
    ]);
    // Zero means that there is no answer; read as a frame, it would yield whatever lies at the
    // start of module memory.
    if (pointer === 0) throw new Error('WASM 调用返回 NULL');
    return this.takeFrame(pointer, spare);
  }

  private callJsonBufferFunction(functionName: string, input: object, context: object): unknown {
    try {
      return this.ask(functionName, input);
    } catch (error) {
      log.error('wasm json call failed', { functionName, ...context, errorMessage: errorText(error) });
      return undefined;
    } finally {
      // Runs after success and failure alike, and leaves the returned value as it is.
      this.drainDebugReportLogs(() => ({ functionName, ...context }));
    }
  }

  private ask(functionName: string, input: object): unknown {
    const pointer = this.call(functionName, [[toJson(input), '内存分配失败']]);
    if (pointer === 0) throw new Error('WASM返回空指针');
    return JSON.parse(decoder.decode(this.takeFrame(pointer)));
  }

  /** Copies the inputs into module memory for the time of one call. */
  private call(functionName: string, inputs: Input[]): number {
    const module = this.wasmModule;
    if (!module) throw new Error('WASM未初始化');
    // Filled as the allocations succeed: if the third one fails, the first two are still freed.
    const taken: number[] = [];
    try {
      // Each input becomes two arguments, so the four inputs of a formatting call give eight.
      const args = inputs.flatMap(([bytes, failure, end = NOTHING]) => {
        const length = bytes.length + end.length;
        const pointer = module._malloc(length);
        if (pointer === 0) throw new Error(failure);
        // Noted before the copying, so that the memory is freed even if that throws.
        taken.push(pointer);
        // Read anew each time: memory that has grown leaves the earlier view empty.
        module.HEAPU8.set(bytes, pointer);
        // Follows the first part without a gap: 120 bytes and 4 more make one block of 124, passed
        // as a single length.
        module.HEAPU8.set(end, pointer + bytes.length);
        return [pointer, length];
      });
      // The number is a pointer or a status, depending on the function; the caller has to know
      // which.
      return module.ccall(
        functionName,
        'number',
        args.map(() => 'number' as const),
        args,
      );
    } finally {
      taken.forEach((pointer) => module._free(pointer));
    }
  }

  /**
   * What a frame carries, copied out before the frame is released. It goes into `spare` when that is large enough: new
   * memory costs several times as much as the copy.
   */
  private takeFrame(pointer: number, spare?: ArrayBuffer): Uint8Array<ArrayBuffer> {
    const module = this.wasmModule!;
    // Taken only now, after the call: the module may have grown its memory during it, which
    // replaces the view.
    const { buffer, byteOffset } = module.HEAPU8;
    const head = new DataView(buffer, byteOffset + pointer, FRAME_HEAD);
    // The length is little-endian and includes the head: 25 means 20 bytes of content behind the
    // first 5. `subarray` copies nothing yet.
    const content = module.HEAPU8.subarray(pointer + FRAME_HEAD, pointer + head.getUint32(1, true));
    const isEnough = spare && spare.byteLength >= content.length;
    // The view ends with the content even when `spare` is longer.
    const copy = new Uint8Array(isEnough ? spare : new ArrayBuffer(content.length), 0, content.length);
    copy.set(content);
    // Only after the copy, since the content lies in the memory that is released. With a flag of 0
    // the frame isn't handed back.
    if (head.getUint8(0) !== 0) module.ccall('FreeBuffer', null, ['number'], [pointer]);
    return copy;
  }

  /**
   * Needs both the debug wish and detailed logging. `context` is a function so that its fields are
   * built only then.
   */
  private drainDebugReportLogs(context: () => Record<string, unknown>): void {
    if (this.wasmModule && this.wasmDebugEnabled && isFormatDetailEnabled())
      drainDebugLogs(this.wasmModule, log, context());
  }
}

/** The first byte of a record behind a field and its flag. */
const endOf = ({ dataOffset, fieldWidth, fieldHasCellFlag, cellFlagOffset }: SerializedField) =>
  Math.max(dataOffset + fieldWidth, fieldHasCellFlag ? cellFlagOffset + 1 : 0);

/** The bits of the changed columns stand where a table has its long texts. */
const sizeOf = ({ records, changedColumns }: ChangedRecords, { recordSize }: SerializedMeta) => ({
  recordCount: records.length / recordSize,
  dataSize: records.length,
  vDataSize: changedColumns.length,
});

/**
 * Encoded as UTF-8 before it is measured, because the module is given a length in bytes: "é" is
 * one character but two bytes.
 */
const toJson = (value: object) => encoder.encode(JSON.stringify(value));
