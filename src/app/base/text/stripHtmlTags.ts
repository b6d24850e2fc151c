/**
 * Captions have tags that are a time or name a speaker, too. "PE<15，且 ROE>20" has none, nor has "ROE<WACC and EPS>1": what
 * follows a tag's name has a value.
 */
const TAG = /<(?:\/?[a-z][\w:.-]*\s*\/?|(?:[a-z][\w:.-]*\s[^>=]*=|v(?:\.\w+)*\s|!)[^>]*|\d+:[\d:.]+)>/gi;

/** Text without its markup, or with something else in its place. */
export const stripHtmlTags = (text: string | undefined = '', instead = ''): string =>
  text.replace(TAG, instead);
