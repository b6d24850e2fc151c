import type { FieldCache } from '../table/FieldCache';
import type { FormatRules } from './FormatRules';
import { readLayout, type TableLayout } from './TableLayout';

const MOST = 50;
const ID = /^\{"layoutId":(\d+),/;
const LONGEST_ID = 32;

interface TableConfig extends FieldCache {
  /** Rows to format; absent for the whole table. */
  rowIndexs?: number[];
}

export interface FormatPlan {
  layout: TableLayout;
  rowIndexs?: number[];
}

/** Reads how a table is to be formatted: once for all tables whose configuration begins with the same number. */
export class KnownLayouts {
  private readonly decoder = new TextDecoder();
  private readonly known = new Map<string, FormatPlan>();

  constructor(private readonly rules: FormatRules | undefined) {}

  read(metaJson: Uint8Array, configJson: Uint8Array): FormatPlan {
    const [, id = ''] = ID.exec(this.decoder.decode(configJson.subarray(0, LONGEST_ID))) ?? [];
    const known = this.known.get(id);
    if (known) return known;
    const { recordSize } = JSON.parse(this.decoder.decode(metaJson)) as { recordSize: number };
    const config = JSON.parse(this.decoder.decode(configJson)) as TableConfig;
    const plan = { layout: readLayout(recordSize, config, this.rules), rowIndexs: config.rowIndexs };
    if (id) this.known.set(id, plan);
    if (this.known.size > MOST) this.known.delete(this.known.keys().next().value!);
    return plan;
  }
}
