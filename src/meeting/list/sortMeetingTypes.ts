import type { MeetingProperty } from '../records/normalizeMeetingCatalog';

/** By their Chinese names, so that both languages show the same order. */
const ORDER = [
  '业绩发布',
  '公司研究',
  '行业研究',
  '策略研究',
  '宏观研究',
  '债券研究',
  '商品研究',
  '外汇研究',
  '衍生品研究',
];

const rankOf = ({ sortLabel, label }: MeetingProperty): number => {
  const rank = ORDER.indexOf((sortLabel || label).trim());
  return rank < 0 ? ORDER.length : rank;
};

/** The types that the service can be asked for, those that readers look for most first. */
export function sortMeetingTypes(types: readonly MeetingProperty[] = []): MeetingProperty[] {
  const known = new Map<string, MeetingProperty>();
  for (const type of types) {
    const key = type.key.trim();
    const isNumber = /^\d+$/.test(key) && Number.isSafeInteger(Number(key)) && Number(key) > 0;
    if (isNumber && !known.has(key)) known.set(key, { ...type, key });
  }
  return [...known.values()].sort((a, b) => rankOf(a) - rankOf(b));
}
