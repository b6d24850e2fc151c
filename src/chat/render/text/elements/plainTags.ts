/** An opening tag: its name and what stands behind it. */
const TAG = /<([a-z][a-z\d-]*)([^<>]*)>/gi;

const VALUES = /[\w:-]+\s*=\s*(?:"[^"]*"|'[^']*'|\S+)/g;

/** Elements whose words are no text. All others that aren't allowed leave their words behind. */
export const WORDLESS = new Set(
  'script style template iframe object noscript title textarea select svg math video audio embed'.split(' '),
);

const isUnknown = (name: string) =>
  name.includes('-') || document.createElement(name) instanceof HTMLUnknownElement;

export interface TagScope {
  /** Names, in small letters, that the text closes somewhere. */
  closedTags: ReadonlySet<string>;
  /** No closing tag can come any more. */
  isDone: boolean;
}

/**
 * "PE <MA20 and volume >MA5" holds no tag, nor does "List<String>": what HTML doesn't know and nothing closes is text. So
 * is what would swallow all words up to the end.
 */
export function withPlainTags(html: string, { closedTags, isDone }: TagScope): string {
  return html.replace(TAG, (tag, written: string, attributes: string) => {
    const name = written.toLowerCase();
    if (closedTags.has(name) || attributes.endsWith('/') || name === 'embed') return tag;
    const isText = WORDLESS.has(name)
      ? isDone
      : isUnknown(name) && (isDone || !!attributes.replace(VALUES, '').trim());
    return isText ? `&lt;${tag.slice(1)}` : tag;
  });
}
