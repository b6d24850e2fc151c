/** Tools send many members either as a value or as its JSON text. Text that isn't JSON gives undefined. */
export function readJson(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value) as unknown;
  } catch {
    return undefined;
  }
}

export const stringOf = (value: unknown): string => (typeof value === 'string' ? value : '');

export const isText = (value: unknown): value is string => typeof value === 'string';
