import { asText } from '../rowValues';

/** "PE<15" is no tag; captions have some that are a time. */
const TAG = /<(?:[a-z/!][^>]*|[\d:.]+)>/gi;

/** One line without markup. */
export const htmlToLine = (value: unknown): string =>
  asText(value).replace(TAG, ' ').replace(/\s+/g, ' ').trim();

/** Without markup, but with its paragraphs. */
export const htmlToText = (value: unknown): string =>
  asText(value)
    .replace(/<br\s*\/?>|<\/(?:p|div|li|h[1-6])>/gi, '\n')
    .replace(TAG, ' ')
    .replace(/\r/g, '\n')
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
