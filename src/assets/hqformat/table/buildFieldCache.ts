import { FieldType } from '../../drumo/fieldType';
import type { Logger } from '../../drumo/logging/createLogger';
import type { SerializedField, SerializedMeta } from '../../drumo/SerializedTableFrame';
import type { FieldCache, FieldCacheEntry } from './FieldCache';
import { ValueType } from '../FormattedCell';
import type { FormatOptions } from '../FormatMessage';
import { formatNameOf } from '../formatNameOf';

/** Columns from which the formatting module learns a security's quote type. */
const TYPE_COLUMNS = ['zoltcode', 'catalog', 'zolttype'];
const DECIMALS = 31;
const TEXT_TYPES: number[] = [
  FieldType.kUnDeclare,
  FieldType.kString,
  FieldType.kVString,
  FieldType.kThumbNail,
  FieldType.kDict,
  FieldType.kTimeScale,
  FieldType.kFixedChar,
];

export function buildFieldCache({ fields }: SerializedMeta, options: FormatOptions, log: Logger): FieldCache {
  const names = fields.map(({ name }) => name.toLowerCase());
  const places = new Map<string, number>();
  names.forEach((name, place) => places.has(name) || places.set(name, place));
  const requested = new Set(options.needFormatFields);
  const used = new Set<number>();

  const fieldCache = fields.map((field, index): FieldCacheEntry => {
    const lowFieldName = names[index];
    const own = options.formatEx?.[lowFieldName];
    const isRequested = requested.has(lowFieldName);
    const formatName = options.hqEnable && isRequested ? formatNameOf(field.name, own) : '';
    const dependencies = (formatName && options.dependencies?.[lowFieldName]) || [];
    const missing = dependencies.filter((name) => !places.has(name.toLowerCase()));
    if (missing.length > 0)
      log[globalThis.IS_LATER_BUILD ? 'debug' : 'warn']('field format dependency field is missing', {
        fieldName: field.name,
        formatName,
        dependencies,
        missingDependencies: missing,
      });
    const dependencyIndices = dependencies.flatMap((name) => places.get(name.toLowerCase()) ?? []);
    dependencyIndices.forEach((place) => used.add(place));
    return {
      lowFieldName,
      valueType: isRequested ? ValueType.STRING : (own?.valueType ?? valueTypeOf(field)),
      dataOffset: field.dataOffset,
      fieldType: field.fieldType,
      fieldFlag: field.fieldFlag,
      hasCellFlag: field.fieldHasCellFlag,
      fieldWidth: field.fieldWidth,
      cellFlagOffset: field.cellFlagOffset,
      defaultNDec: field.fieldFlag & DECIMALS,
      needHQFormat: formatName !== '',
      formatName,
      dependencies,
      dependencyIndices,
      needOriginalValue: own?.needOriginalValue ?? false,
      ltcTimeZoneMode: own?.ltcTimeZoneMode === 'local' ? 'local' : 'ltc',
    };
  });
  return {
    fieldCache,
    hqTypeIndices: TYPE_COLUMNS.map((name) => names.lastIndexOf(name)),
    uniqueDependencyIndices: Array.from(used).sort((a, b) => a - b),
  };
}

function valueTypeOf({ fieldType }: SerializedField): number {
  if (fieldType === FieldType.kLTCTime) return ValueType.UTCTIME_MS;
  return TEXT_TYPES.includes(fieldType) ? ValueType.STRING : ValueType.NUMBER;
}
