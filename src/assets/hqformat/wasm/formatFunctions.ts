import type { ModuleFunctions } from '../../drumo/wasm/createCompiledModule';
import type { ModuleMemory } from '../../drumo/wasm/ModuleMemory';
import type { CodeInfo } from '../FormatMessage';
import { DebugLog } from './DebugLog';
import { FormatRules, type Categories, type ColumnFormat } from './FormatRules';
import { KnownLayouts, type FormatPlan } from './KnownLayouts';
import { readMessagePack } from './readMessagePack';
import { longTextBytes, type Records } from './Records';
import { TableWriter } from './TableWriter';

/** An owned flag and the frame's whole length stand before what a frame carries. */
const FRAME_HEAD = 5;

interface TableSize {
  recordCount: number;
  dataSize: number;
  vDataSize: number;
  /** Write only what changed: behind each row's record stands a bit for each column, and so it does in the output. */
  changedOnly?: boolean;
}

/** The formatting module: learns its rules from the configuration files, then turns records into cells to show. */
export function formatFunctions(memory: ModuleMemory): ModuleFunctions {
  const encoder = new TextEncoder();
  const decoder = new TextDecoder();
  const log = new DebugLog();
  let rules: FormatRules | undefined;
  let layouts = new KnownLayouts(rules);

  const bytesAt = (pointer: number, length: number) => memory.bytes.subarray(pointer, pointer + length);
  const jsonAt = (pointer: number, length: number): unknown =>
    JSON.parse(decoder.decode(bytesAt(pointer, length)));

  function finishFrame(pointer: number, end: number): number {
    memory.view.setUint8(pointer, 1);
    memory.view.setUint32(pointer + 1, end - pointer, true);
    return pointer;
  }

  function jsonFrame(answer: object): number {
    const bytes = encoder.encode(JSON.stringify(answer));
    const pointer = memory.take(FRAME_HEAD + bytes.length);
    if (pointer === 0) return 0;
    memory.bytes.set(bytes, pointer + FRAME_HEAD);
    return finishFrame(pointer, pointer + FRAME_HEAD + bytes.length);
  }

  /** The cells of these rows, or of all; with `changedOnly` those that changed. */
  function writeTable({ layout, rowIndexs }: FormatPlan, records: Records, size: TableSize): number {
    const count = rowIndexs?.length ?? size.recordCount;
    const longTexts = size.changedOnly ? 0 : longTextBytes(memory.view, layout, records, size.recordCount);
    const pointer = memory.take(FRAME_HEAD + 4 + count * layout.rowBytes + longTexts);
    if (pointer === 0) return 0;
    const start = pointer + FRAME_HEAD;
    memory.view.setUint32(start, count, true);
    const writer = new TableWriter(memory.bytes, memory.view, layout, records, rules, start + 4);
    for (let index = 0; index < count; index += 1) {
      if (size.changedOnly) writer.writeChanges(index);
      else writer.writeRow(rowIndexs?.[index] ?? index);
    }
    log.note(() => `table rows=${count} columns=${layout.columns.length} bytes=${writer.at - pointer}`);
    return finishFrame(pointer, writer.at);
  }

  return {
    setDebugEnabled(flag) {
      log.enabled = flag === 1;
    },

    drainDebugLogs() {
      const bytes = encoder.encode(`${log.drain()}\0`);
      const pointer = bytes.length > 1 ? memory.take(bytes.length) : 0;
      if (pointer !== 0) memory.bytes.set(bytes, pointer);
      return pointer;
    },

    getDebugLogsDroppedCount() {
      const { dropped } = log;
      log.dropped = 0;
      return dropped;
    },

    loadConfigDataMsgPack(categories, categoriesLength, formats, formatsLength) {
      rules = new FormatRules(
        readMessagePack(bytesAt(categories, categoriesLength)) as Categories,
        readMessagePack(bytesAt(formats, formatsLength)) as Record<string, ColumnFormat>,
      );
      layouts = new KnownLayouts(rules);
      return 1;
    },

    getBatchDependencies(pointer, length) {
      const { formatNames } = jsonAt(pointer, length) as { formatNames: string[] };
      return jsonFrame({ dependencies: formatNames.map((name) => rules?.formats[name]?.dependencies ?? []) });
    },

    getHQTypeByCodeInfo(pointer, length) {
      return jsonFrame({ hqType: rules?.typeOf(jsonAt(pointer, length) as CodeInfo) });
    },

    getBatchHQTypesByCodeInfo(pointer, length) {
      const { items } = jsonAt(pointer, length) as { items: CodeInfo[] };
      return jsonFrame({ hqTypes: items.map((item) => rules?.typeOf(item)) });
    },

    formatTableFrameV2(start, _length, meta, metaLength, halvo, halvoLength, format, formatLength) {
      const size = jsonAt(halvo, halvoLength) as TableSize;
      const plan = layouts.read(bytesAt(meta, metaLength), bytesAt(format, formatLength));
      return writeTable(plan, { start, dataSize: size.dataSize, textSize: size.vDataSize }, size);
    },

    FreeBuffer: (pointer) => memory.release(pointer),
  };
}
