/*
 * Turns markdown into plain lines to be read aloud. The parser yields block tokens: those with
 * inline content are gathered token by token, raw HTML is stripped of its tags, and the others
 * leave only a space or a line break. The names of all closing tags in the text are collected
 * first and go along as the scope for every piece of HTML. Spaces are tidied once at the end, so
 * the steps before may add too many.
 */
import type { Token } from 'markdown-it';
import { type TagScope, withPlainTags } from '~/chat/render/text/elements/plainTags';
import { markdownSyntax } from '~/chat/render/text/markdown/markdownSyntax';

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: ' ' };

/**
 * An unknown name stays as written, so "&copy;" is kept. A number that is no character, such as 0,
 * a surrogate or one above 0x10ffff, gives "": String.fromCodePoint would throw on the last.
 */
function decodeEntity(whole: string, name: string): string {
  const [, hex, decimal] = /^#(?:x([\da-f]+)|(\d+))$/i.exec(name) ?? [];
  if (!hex && !decimal) return ENTITIES[name.toLowerCase()] ?? whole;
  const code = hex ? Number.parseInt(hex, 16) : Number(decimal);
  const isCharacter = code > 0 && code <= 0x10ffff && !(code >= 0xd800 && code <= 0xdfff);
  return isCharacter ? String.fromCodePoint(code) : '';
}

/** The numbers of sources are for the eye. */
const SOURCE_NUMBER = /【\d+[^】\n]*】/g;
const SILENT = 'script|style|pre|code';
const SILENT_ELEMENT = new RegExp(`<(${SILENT})\\b[^>]*>[^]*?</\\1\\s*>|<!--[^]*?-->`, 'gi');
const SILENT_TAG = new RegExp(`^<(/?)(?:${SILENT})\\b`, 'i');
const BREAKING_TAG = /<\/?(?:p|div|br|li|tr|h[1-6])\b[^>]*>/gi;
const TAG = /<\/?[a-z][^>]*>/gi;
const CLOSING_TAG = /<\/([a-z][a-z\d-]*)/gi;

/**
 * The order matters: silent elements go while their tags still mark them, and entities come last,
 * so that "&lt;b&gt;" ends as a visible "<b>" and isn't removed as a tag.
 */
const htmlText = (html: string, scope: TagScope) =>
  withPlainTags(html, scope)
    .replace(SILENT_ELEMENT, '')
    .replace(BREAKING_TAG, '\n')
    .replace(TAG, '')
    .replace(/&(#?\w+);/g, decodeEntity);

/** A line of text. Code, pictures and charts are shown, not read. */
function inlineText(tokens: Token[], scope: TagScope): string {
  let text = '';
  let silentElements = 0;
  for (const { type, content, meta } of tokens) {
    if (type === 'html_inline') {
      const [isSilent, isEnd] = SILENT_TAG.exec(content) ?? [];
      // Inline HTML comes as one token per tag, so the content is a token of its own between them.
      // In "<code>x</code>" the count is 1 at x, which is skipped, and 0 again afterwards.
      if (isSilent) silentElements += isEnd ? -1 : 1;
      text += htmlText(content, scope);
    } else if (silentElements > 0) continue;
    else if (type === 'softbreak' || type === 'hardbreak') text += '\n';
    else if (type === 'text' || type === 'text_special') text += content;
    else if (type === 'formula') text += String(meta?.origin);
  }
  return text;
}

function blockText({ type, content, children }: Token, scope: TagScope): string {
  if (type === 'inline') return inlineText(children ?? [], scope);
  if (type === 'html_block') return `\n${htmlText(content, scope)}\n`;
  // Cells of a row are read in one breath.
  return /^t[dh]_/.test(type) ? ' ' : '\n';
}

/** What a person would read out of a text with marks, by the rules by which it is drawn; "" when nothing is left. */
export function markdownToSpeechText(markdown: string): string {
  const closedTags = new Set(Array.from(markdown.matchAll(CLOSING_TAG), ([, name]) => name.toLowerCase()));
  const scope = { closedTags, isDone: true };
  return markdownSyntax
    .parse(markdown.replace(/\r\n?/g, '\n').replace(SOURCE_NUMBER, ''), {})
    .map((token) => blockText(token, scope))
    .join('')
    .replace(/[\u200B-\u200D\uFEFF]/g, '')
    .split('\n')
    .map((line) => line.replace(/[ \t\u00A0]+/g, ' ').trim())
    .filter(Boolean)
    .join('\n');
}
