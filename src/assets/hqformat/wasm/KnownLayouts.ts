import type { FieldCache } from '../FieldCache';
import type { FormatRules } from './FormatRules';
import { readLayout, type TableLayout } from './TableLayout';

const MOST = 50;
const ID = /^\{"preparedId":(\d+),/;
const LONGEST_ID = 32;
const ROWS = ',"rowIndexs":';

/** The rows to format; absent for the whole table. */
export interface RowSelection {
  rowIndexs?: number[];
  changedColumns?: number[];
}

interface KnownLayout {
  layout: TableLayout;
  /** Bytes of the configuration as far as the rows, which come last and differ with every table. */
  length: number;
}

/** Reads how a table is to be formatted: once for all tables that name the same preparation. */
export class KnownLayouts {
  private readonly decoder = new TextDecoder();
  private readonly known = new Map<string, KnownLayout>();

  constructor(private readonly rules: FormatRules | undefined) {}

  read(meta: Uint8Array, config: Uint8Array): { layout: TableLayout; rows: RowSelection } {
    const [, id = ''] = ID.exec(this.decoder.decode(config.subarray(0, LONGEST_ID))) ?? [];
    const { layout, length } = this.known.get(id) ?? this.add(id, meta, config);
    const rows = this.decoder.decode(config.subarray(length));
    return { layout, rows: rows.startsWith(ROWS) ? (JSON.parse(`{${rows.slice(1)}`) as RowSelection) : {} };
  }

  private add(id: string, meta: Uint8Array, config: Uint8Array): KnownLayout {
    const { recordSize } = JSON.parse(this.decoder.decode(meta)) as { recordSize: number };
    const text = this.decoder.decode(config);
    const cut = text.lastIndexOf(ROWS);
    const own = text.slice(0, cut < 0 ? -1 : cut);
    const added = {
      layout: readLayout(recordSize, JSON.parse(`${own}}`) as FieldCache, this.rules),
      length: new TextEncoder().encode(own).length,
    };
    if (id) this.known.set(id, added);
    if (this.known.size > MOST) this.known.delete(this.known.keys().next().value!);
    return added;
  }
}
