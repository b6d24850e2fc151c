import { stripHtmlTags } from '~/app/base/text/stripHtmlTags';
import { asText } from '../rowValues';

/** One line without markup. */
export const htmlToLine = (value: unknown): string =>
  stripHtmlTags(asText(value), ' ').replace(/\s+/g, ' ').trim();

/** Without markup, but with its paragraphs. */
export const htmlToText = (value: unknown): string =>
  stripHtmlTags(asText(value).replace(/<br\s*\/?>|<\/(?:p|div|li|h[1-6])>/gi, '\n'), ' ')
    .replace(/\r/g, '\n')
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
