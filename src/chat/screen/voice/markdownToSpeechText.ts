const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: ' ' };

function decodeEntity(whole: string, name: string): string {
  const [, hex, decimal] = /^#(?:x([\da-f]+)|(\d+))$/i.exec(name) ?? [];
  if (!hex && !decimal) return ENTITIES[name.toLowerCase()] ?? whole;
  const code = hex ? Number.parseInt(hex, 16) : Number(decimal);
  const isCharacter = code > 0 && code <= 0x10ffff && !(code >= 0xd800 && code <= 0xdfff);
  return isCharacter ? String.fromCodePoint(code) : '';
}

/** Code in fences is shown, not read. A fence ends with as many of its characters as it began with, or more. */
function withoutFences(text: string): string {
  let fence = '';
  return text
    .split('\n')
    .filter((line) => {
      const [, mark = ''] = /^\s*(`{3,}|~{3,})/.exec(line) ?? [];
      if (fence) {
        if (mark.startsWith(fence)) fence = '';
        return false;
      }
      fence = mark;
      return !mark;
    })
    .join('\n');
}

/** In this order: each pattern relies on those before it. */
const INLINE: [pattern: RegExp, by: string][] = [
  [/<(script|style|pre|code)\b[^>]*>[^]*?<\/\1\s*>/gi, ''],
  [/<!--[^]*?-->/g, ''],
  [/!\[[^\]]*\](?:\((?:[^()]|\([^()]*\))*\)|\[[^\]]*\])/g, ''],
  [/\[([^\]]*)\]\((?:[^()]|\([^()]*\))*\)/g, '$1'],
  [/^ {0,3}\[[^\]]+\]:.*$/gm, ''],
  [/\[([^\]]+)\]\[[^\]]*\]/g, '$1'],
  [/(`+)[^`]+?\1/g, ''],
  // The numbers of sources are for the eye.
  [/【\d+[^】\n]*】/g, ''],
  [/<\/?(?:p|div|br|li|tr|h[1-6])\b[^>]*>/gi, '\n'],
  [/<\/?[a-z][^>]*>/gi, ''],
];

const TABLE_RULE = /^\s*\|?\s*:?-+:?\s*(\|\s*:?-+:?\s*)+\|?\s*$/;
const BREAK = /^\s*([-*_])(\s*\1){2,}\s*$/;

const plainLine = (line: string) =>
  line
    .replace(/^ {0,3}#{1,6}\s+/, '')
    .replace(/^(\s*>)+\s?/, '')
    .replace(/^\s*([-+*]|\d+[.)])\s+/, '')
    .replace(/(\*\*|__|~~)(.+?)\1/g, '$2')
    .replace(/([*_])(.+?)\1/g, '$2')
    .replace(/\|/g, ' ')
    .replace(/[\u200B-\u200D\uFEFF]/g, '')
    .replace(/[ \t\u00A0]+/g, ' ')
    .trim();

/** What a person would read out of a text with marks; "" when nothing is left. */
export function markdownToSpeechText(markdown: string): string {
  let text = withoutFences(markdown.replace(/\r\n?/g, '\n'));
  for (const [pattern, by] of INLINE) text = text.replace(pattern, by);
  return text
    .replace(/&(#?\w+);/g, decodeEntity)
    .split('\n')
    .filter((line) => !TABLE_RULE.test(line) && !BREAK.test(line))
    .map(plainLine)
    .filter(Boolean)
    .join('\n');
}
