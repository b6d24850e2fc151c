/** How the formatting module treats one column of a table. */
export interface FieldCacheEntry {
  lowFieldName: string;
  /** What to report where the column isn't formatted, one of `ValueType`. */
  valueType: number;
  dataOffset: number;
  fieldType: number;
  fieldFlag: number;
  hasCellFlag: boolean;
  fieldWidth: number;
  cellFlagOffset: number;
  /** Decimals where the format names none. */
  defaultNDec: number;
  needHQFormat: boolean;
  formatName: string;
  dependencies: string[];
  /** Where those columns stand in the table. */
  dependencyIndices: number[];
  needOriginalValue: boolean;
  /** "local" reads times by this device's clock, "ltc" by the clock of their market. */
  ltcTimeZoneMode: 'local' | 'ltc';
}

/** What the module needs to know of a table's columns. */
export interface FieldCache {
  fieldCache: FieldCacheEntry[];
  /** Places of the columns "zoltcode", "catalog" and "zolttype", -1 for each that is absent. */
  hqTypeIndices: number[];
  uniqueDependencyIndices: number[];
}
