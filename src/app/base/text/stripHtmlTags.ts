/** Captions have tags that are a time, too. "PE<15，且 ROE>20" has none, nor has "ROE<WACC，但 EPS>1". */
const TAG = /<(?:\/?[a-z][\w:.-]*(?:\s[^>]*|\/)?|![^>]*|\d+:[\d:.]+)>/gi;

/** Text without its markup, or with something else in its place. */
export const stripHtmlTags = (text: string | undefined = '', instead = ''): string =>
  text.replace(TAG, instead);
