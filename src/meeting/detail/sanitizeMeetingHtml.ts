/*
 * Reduces HTML to the elements in `ALLOWED`, without attributes except some link targets. Elements
 * in `DROPPED` go with their contents, while others that aren't allowed give way to their
 * children.
 */
import { parseHtml } from '~/ui/html/frameHtml';

const ALLOWED = new Set('P BR STRONG B EM I U UL OL LI H1 H2 H3 H4 A'.split(' '));
const DROPPED = 'script, style, iframe, object, embed, link, meta';
const ESCAPED_TAG = /&lt;\/?[a-z][^&]*&gt;/i;
const INVISIBLE = /[\u200B-\u200D\uFEFF]/g;

/**
 * A `textarea` holds its content as text: entities are decoded, but tags don't become elements.
 */
function decode(text: string): string {
  const field = document.createElement('textarea');
  field.innerHTML = text;
  return field.value;
}

const hasMarkup = (body: HTMLElement) =>
  Array.from(body.querySelectorAll('*')).some(({ tagName }) => ALLOWED.has(tagName));

/** A few plain elements of what an organiser wrote about his meeting, and nothing that runs, loads or looks its own way. */
export function sanitizeMeetingHtml(value: string | undefined): string {
  const text = value?.trim() ?? '';
  if (!text) return '';
  let { body } = parseHtml(text);
  // Decoding comes before the cleaning below, so tags that only appear here go through it as well.
  if (!hasMarkup(body) && ESCAPED_TAG.test(text)) ({ body } = parseHtml(decode(text)));
  body.querySelectorAll(DROPPED).forEach((element) => element.remove());
  // The list is taken beforehand, so children moved up out of a removed parent still get their
  // turn.
  for (const element of Array.from(body.querySelectorAll('*'))) {
    if (!ALLOWED.has(element.tagName)) {
      element.replaceWith(...Array.from(element.childNodes));
      continue;
    }
    for (const { name, value: target } of Array.from(element.attributes)) {
      const isLink = element.tagName === 'A' && name === 'href' && /^(?:https?|mailto):/i.test(target);
      if (!isLink) element.removeAttribute(name);
    }
  }
  return body.innerHTML.replace(INVISIBLE, '').trim();
}
