import { type Fields, textOf } from '~/app/base/records/read';

/** Services spell the same member in several ways; the first name that has a value counts, if only an empty text. */
export const firstPresent = (record: Fields, ...names: string[]): unknown =>
  names.map((name) => record[name]).find((value) => value !== undefined && value !== null);

/** The text of the first name that has a value. */
export const presentText = (record: Fields, ...names: string[]): string =>
  textOf(firstPresent(record, ...names));

/** The first text that isn't empty. */
export const filledText = (record: Fields, ...names: string[]): string =>
  names.map((name) => textOf(record[name])).find(Boolean) ?? '';
