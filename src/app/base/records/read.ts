/** For data from outside: each function takes anything and hands back what its name says, if only an empty one. */
export type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const recordOf = (value: unknown): Fields => (isRecord(value) ? value : {});

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** The records of a list that its type promises: services put null in place of what they have lost. */
export const recordsOf = <Entry extends object>(
  list: readonly (Entry | null)[] | null | undefined,
): Entry[] => (Array.isArray(list) ? list.filter((entry): entry is Entry => isRecord(entry)) : []);

/** Trimmed. Services write ids and codes as numbers, too. */
export function textOf(value: unknown): string {
  if (typeof value === 'string') return value.trim();
  return Number.isFinite(value) ? String(value) : '';
}

/** The number itself or written as plain text; undefined without one, since 0 means something else. */
export function numberOf(value: unknown): number | undefined {
  const text = textOf(value);
  const number = Number(text);
  return text && Number.isFinite(number) ? number : undefined;
}

export function textFieldsOf<Name extends string>(value: unknown, ...names: Name[]): Record<Name, string> {
  const fields = recordOf(value);
  return Object.fromEntries(names.map((name) => [name, textOf(fields[name])])) as Record<Name, string>;
}
