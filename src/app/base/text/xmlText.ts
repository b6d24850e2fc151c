const FOREIGN = /[^\t\n\r\x20-\uD7FF\uE000-\uFFFD\u{10000}-\u{10FFFF}]/gu;

/** Without the few characters that XML doesn't know: a single one makes pictures and documents unreadable. */
export const xmlText = (text: string): string => text.replace(FOREIGN, '');
