import { type Fields, recordOf } from '~/app/base/records/read';

/** Services leave out what they don't know, or send null or an empty text; false and 0 are answers. */
export const isPresent = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

export const presentOf = (...values: unknown[]): unknown => values.find(isPresent);

/** For the list of `presentOf`: a condition that doesn't hold lets the search go on. */
export const whenTrue = (condition: boolean): true | undefined => condition || undefined;

export function readFlag<Default>(value: unknown, otherwise: Default): boolean | Default {
  if (value === true || value === 1 || value === '1' || value === 'true') return true;
  if (value === false || value === 0 || value === '0' || value === 'false') return false;
  return otherwise;
}

/** As `Number` reads it, so that null and an empty text are 0. */
export function numberOr<Default>(value: unknown, otherwise: Default): number | Default {
  const number = Number(value);
  return Number.isFinite(number) ? number : otherwise;
}

/** "" where there is no text. */
export const asText = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean' ? String(value) : '';

export const isEnglishCode = (locale: string): boolean => /^en/i.test(locale);

/**
 * The first text in the order of the records; only within one does the language come first. So a Chinese title of the
 * row itself stands over an English one that lies deeper.
 */
export function localizedText(
  sources: readonly unknown[],
  chinese: readonly string[],
  english: readonly string[],
  locale: string,
): string {
  const names = isEnglishCode(locale) ? [...english, ...chinese] : [...chinese, ...english];
  for (const source of sources) {
    const record: Fields = recordOf(source);
    for (const name of names) {
      const text = asText(record[name]);
      if (text) return text;
    }
  }
  return '';
}
