import type { ModuleFunctions } from '../../drumo/wasm/createCompiledModule';
import type { ModuleMemory } from '../../drumo/wasm/ModuleMemory';
import type { CodeInfo } from '../FormatMessage';
import { DebugLog } from './DebugLog';
import { FormatRules, type Categories, type ColumnFormat } from './FormatRules';
import { KnownLayouts } from './KnownLayouts';
import { readMessagePack } from './readMessagePack';
import type { Records } from './Records';
import type { TableLayout } from './TableLayout';
import { mostBytes, TableWriter } from './TableWriter';

/** An owned flag and the frame's whole length stand before what a frame carries. */
const FRAME_HEAD = 5;

interface TableSize {
  recordCount: number;
  dataSize: number;
  vDataSize: number;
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

  function writeTable(
    layout: TableLayout,
    records: Records,
    rows: number[],
    changedColumns: Int32Array | undefined,
  ): number {
    const pointer = memory.take(FRAME_HEAD + 4 + mostBytes(memory.view, layout, records, rows));
    if (pointer === 0) return 0;
    memory.view.setUint32(pointer + FRAME_HEAD, rows.length, true);
    const writer = new TableWriter(
      memory.bytes,
      memory.view,
      layout,
      records,
      rules,
      pointer + FRAME_HEAD + 4,
    );
    rows.forEach((row, index) => writer.writeRow(row, changedColumns, index * layout.words));
    log.note(() => `table rows=${rows.length} columns=${layout.columns.length} bytes=${writer.at - pointer}`);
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
      const { recordCount, dataSize, vDataSize } = jsonAt(halvo, halvoLength) as TableSize;
      const { layout, rows } = layouts.read(bytesAt(meta, metaLength), bytesAt(format, formatLength));
      const { rowIndexs = Array.from({ length: recordCount }, (_, row) => row), changedColumns } = rows;
      return writeTable(
        layout,
        { start, dataSize, textSize: vDataSize },
        rowIndexs,
        changedColumns && Int32Array.from(changedColumns),
      );
    },

    FreeBuffer: (pointer) => memory.release(pointer),
  };
}
