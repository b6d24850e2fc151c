/** Records of tags may come from another page's clipboard: whatever they hold is taken as text. */
export const tagTextOf = (value: unknown): string => String(value ?? '').trim();

export const isEnglishLocale = (locale: string): boolean => locale.toLowerCase().startsWith('en');

/** Editors need characters that nobody typed: a place for the caret beside a chip, blanks that don't collapse. */
export const normalizeSegmentText = (text: string): string =>
  text.replace(/\u200B/g, '').replace(/\u00A0/g, ' ');
