import { textOf } from '~/app/base/records/read';

const CHARACTERS: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  ldquo: '“',
  rdquo: '”',
  lsquo: '‘',
  rsquo: '’',
  hellip: '…',
  mdash: '—',
  ndash: '–',
  middot: '·',
};

const LAST_CHARACTER = 1114111;
const BLOCKS = /<\/?(?:p|div|br|li|tr|h[1-6]|section|article|blockquote|table|ul|ol)(?:\s[^>]*)?\/?>/gi;

function decode(reference: string, name: string): string {
  if (!name.startsWith('#')) return CHARACTERS[name.toLowerCase()] ?? reference;
  const number = /^#x/i.test(name) ? Number.parseInt(name.slice(2), 16) : Number(name.slice(1));
  return number >= 1 && number <= LAST_CHARACTER ? String.fromCodePoint(number) : reference;
}

/** What a reader would see of the markup, a line for each paragraph. */
export function htmlToPlainText(value: unknown): string {
  const text = textOf(value);
  if (!/[<&]/.test(text)) return text;
  return text
    .replace(/<(script|style)\b[^>]*>[\s\S]*?<\/\1\s*>/gi, '')
    .replace(BLOCKS, '\n')
    .replace(/<\/?[a-z!][^>]*>/gi, '')
    .replace(/&(#x[\da-f]+|#\d+|[a-z]+);/gi, decode)
    .split(/\r\n?|\n/)
    .map((line) => line.replace(/[ \t\u00a0]+/g, ' ').trim())
    .filter(Boolean)
    .join('\n');
}
