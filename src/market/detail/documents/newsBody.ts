import MarkdownIt from 'markdown-it';
import { newsImageBase } from '~/app/base/settings';
import { outdentBody } from './outdentBody';

// News bodies come from publishers all over the world. What remains of one can be read, and does nothing.

/** Goes with everything in it. */
const REMOVED =
  'script,style,iframe,video,audio,object,embed,svg,math,form,input,button,link,meta,base,template';
/** Everything else leaves its content behind. */
const ALLOWED = new Set(
  'p br strong b em i h1 h2 h3 h4 ul ol li blockquote code pre hr img table thead tbody tr th td div span figure figcaption'.split(
    ' ',
  ),
);

function fragmentOf(html: string): HTMLElement {
  // Nothing in it runs or loads.
  return new DOMParser().parseFromString(html, 'text/html').body;
}

/** The address of a picture that may be shown, or "". */
export function safeNewsImageSrc(source: string | null): string {
  const address = (source ?? '').trim();
  if (/^data:image\/(png|jpe?g|gif|webp);base64,/i.test(address)) return address;
  try {
    const url = new URL(address, newsImageBase);
    const isPlain = /^https?:$/.test(url.protocol) && !url.username && !url.password;
    return address && isPlain ? url.href : '';
  } catch {
    return '';
  }
}

function cleanImage(image: Element): void {
  const [source, words] = [safeNewsImageSrc(image.getAttribute('src')), image.getAttribute('alt') ?? ''];
  if (!source) {
    image.replaceWith(words);
    return;
  }
  stripAttributes(image);
  image.setAttribute('src', source);
  image.setAttribute('alt', words);
  image.setAttribute('referrerpolicy', 'no-referrer');
  image.setAttribute('loading', 'lazy');
}

function stripAttributes(element: Element, keeps: (name: string, value: string) => boolean = () => false) {
  for (const { name, value } of Array.from(element.attributes))
    if (!keeps(name, value)) element.removeAttribute(name);
}

const isSpan = (name: string, value: string) => /^(col|row)span$/.test(name) && /^\d+$/.test(value);

/** Leaves the words, the pictures and the tables of a body. */
export function prepareNewsBody(html: string): string {
  const body = fragmentOf(html);
  for (const element of body.querySelectorAll(REMOVED)) element.remove();
  for (const element of body.querySelectorAll('*')) {
    const tag = element.localName;
    if (!ALLOWED.has(tag)) element.replaceWith(...element.childNodes);
    else if (tag === 'img') cleanImage(element);
    else stripAttributes(element, tag === 'td' || tag === 'th' ? isSpan : undefined);
  }
  return body.innerHTML;
}

const markdown = new MarkdownIt({ html: true });

/** Some bodies are written in markdown, between their elements or without any. */
export const renderNewsBody = (prepared: string): string =>
  // Markdown makes links and pictures out of text, so the rules come once more.
  prepareNewsBody(markdown.render(outdentBody(prepared)));

const BLOCKS = 'p,div,section,article,h1,h2,h3,h4,li,tr';

/** The words of a body, a line for each paragraph. */
export function getNewsBodyText(html: string): string {
  const body = fragmentOf(html);
  for (const element of body.querySelectorAll('script,style,iframe,img,video,audio,object,embed'))
    element.remove();
  for (const element of body.querySelectorAll('br')) element.replaceWith('\n');
  for (const element of body.querySelectorAll(BLOCKS)) element.append('\n\n');
  return (body.textContent ?? '').trim();
}

export const hasNewsBody = (html: string): boolean => /<img\s/i.test(html) || getNewsBodyText(html) !== '';

const RESTRICTED =
  /^(正文受版权限制[，,。\s]*请访问原文链接[。\s]*|您?暂无权限(查看|阅读)[该此]?(文章|新闻|正文)[。\s]*)$/;

/** The publisher keeps the text; the page says only that. */
export const isRestrictedNewsNotice = (html: string): boolean => RESTRICTED.test(getNewsBodyText(html));

const PERMISSION = /无权限|权限不足|没有.*权限|未.*授权|permission|forbidden/i;

/** What the service says when a reader may not see a document; "" for other failures. */
export const permissionMessageOf = (message: string): string => (PERMISSION.test(message) ? message : '');
