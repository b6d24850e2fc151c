/** Column types of result tables; pages and the quote-format worker see these numbers. */
export const FieldType = {
  kUnDeclare: 0,
  kChar: 1,
  kshort: 2,
  kInt: 3,
  kLong: 4,
  kDouble: 5,
  KPrice64: 6,
  kFloat: 7,
  kLTCTime: 8,
  kString: 9,
  kVString: 10,
  kThumbNail: 11,
  kDict: 12,
  kTimeScale: 13,
  /** A character in one byte. Only the later build tells it from a number. */
  kFixedChar: 14,
} as const;

export type FieldType = (typeof FieldType)[keyof typeof FieldType];

const rawTypes: [FieldType, number[]][] = [
  [FieldType.kChar, [33, 34]],
  [globalThis.IS_LATER_BUILD ? FieldType.kFixedChar : FieldType.kChar, [81]],
  [FieldType.kshort, [35, 36]],
  [FieldType.kInt, [1, 17, 37, 38, 42, 43]],
  [FieldType.kLong, [39, 40, 44, 45]],
  [FieldType.kDouble, [66]],
  [FieldType.KPrice64, [18]],
  [FieldType.kFloat, [65]],
  [FieldType.kLTCTime, [2, 3, 4, 6, 7]],
  [FieldType.kString, [82]],
  [FieldType.kVString, [113, 115]],
  [FieldType.kThumbNail, [145]],
  [FieldType.kDict, [147]],
  [FieldType.kTimeScale, [161]],
];
const byRawType = new Map(rawTypes.flatMap(([type, codes]) => codes.map((code) => [code, type] as const)));

/** The gateway writes many codes for one kind of cell; an unknown code gives a column without values. */
export const mapRawFieldType = (code: number): FieldType => byRawType.get(code) ?? FieldType.kUnDeclare;
