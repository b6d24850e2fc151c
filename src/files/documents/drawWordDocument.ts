import { parseAsync, renderDocument } from 'docx-preview';
import { safeOpen } from '~/app/host/navigation/safeOpen';

/** Styles may write any letter as a number, or behind a backslash. */
const withPlainLetters = (css: string) =>
  css.replace(/\\(?:([\da-f]{1,6})\s?|(.))/gi, (written, code: string, sign: string) => {
    const letter = code ? String.fromCodePoint(Math.min(parseInt(code, 16), 0x10_ff_ff)) : sign;
    return /[a-z]/i.test(letter) ? letter : written;
  });

/** Documents come from other people: pictures may lie in them, and nowhere else. What a style leaves open ends with it. */
const withoutForeignFiles = (css: string) =>
  withPlainLetters(css).replace(
    /@import[^;]*;?|image-set\(|(?:url|src)\((?!\s*["']?(data|blob):)[^)]*\)?/gi,
    'none',
  );

function makeHarmless(node: Node): Node {
  if (!(node instanceof Element)) return node;
  if (node instanceof HTMLStyleElement) node.textContent = withoutForeignFiles(node.textContent ?? '');
  for (const element of [node, ...node.querySelectorAll('*')]) {
    const style = element.getAttribute('style');
    if (style && /[\\(]/.test(style)) element.setAttribute('style', withoutForeignFiles(style));
  }
  for (const link of node.querySelectorAll('a')) {
    const address = link.getAttribute('href') ?? '';
    if (!address.startsWith('#') && !/^(https?|mailto):$/.test(link.protocol)) link.removeAttribute('href');
    // Without a target of its own it leads to the page that it stands in.
    if (!address) link.removeAttribute('href');
  }
  return node;
}

/** Within the document a link scrolls; elsewhere the application must not go along. */
function followLink(this: ShadowRoot, event: Event): void {
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  const address = link?.getAttribute('href');
  if (!link || !address || link.protocol === 'mailto:') return;
  event.preventDefault();
  if (address.startsWith('#')) this.getElementById(address.slice(1))?.scrollIntoView({ block: 'start' });
  else safeOpen(link.href);
}

/** Documents are written for white paper, of which they say nothing. Without it their margins go, too. */
function paper(isWhole: boolean): HTMLStyleElement {
  const style = document.createElement('style');
  const asWideAsScreen = '.docx { padding: 0 !important; } .docx td { min-width: 3.5em; }';
  style.textContent = `.docx { background: #fff; color: #000; } ${isWhole ? '' : asWideAsScreen}`;
  return style;
}

/** Where a document is as wide as the screen, its pictures shrink, and a wide table is moved for itself. */
function fitScreen(root: ShadowRoot): void {
  for (const picture of root.querySelectorAll('img'))
    for (const { style } of [picture, picture.parentElement!])
      Object.assign(style, { maxWidth: '100%', height: 'auto' });
  for (const table of root.querySelectorAll('table')) {
    if (table.parentElement!.closest('table')) continue;
    const view = document.createElement('div');
    view.style.overflowX = 'auto';
    table.replaceWith(view);
    view.append(table);
  }
}

interface DrawOptions {
  /** As wide as the paper that it was written for, instead of the room that there is. */
  keepsPaper: boolean;
  signal: AbortSignal;
}

/**
 * Draws a Word document into an element, behind a boundary that its styles can't cross. Resolves with the element of its
 * first page.
 */
export async function drawWordDocument(
  file: Blob,
  box: HTMLElement,
  { keepsPaper, signal }: DrawOptions,
): Promise<HTMLElement | null> {
  const options = {
    inWrapper: false,
    ignoreWidth: !keepsPaper,
    ignoreHeight: !keepsPaper,
    useBase64URL: true,
    // Whole web pages, with their scripts.
    renderAltChunks: false,
  };
  const nodes = (await renderDocument(await parseAsync(file, options), options)) as Node[];
  if (signal.aborted) return null;
  // What the document fixes to the screen, or lifts above all else, stays within: its styles don't reach this element.
  box.style.transform = 'translate(0)';
  const host = document.createElement('div');
  box.textContent = '';
  box.append(host);
  const root = host.attachShadow({ mode: 'open' });
  root.append(paper(keepsPaper), ...nodes.map(makeHarmless));
  if (!keepsPaper) fitScreen(root);
  root.addEventListener('click', followLink);
  signal.addEventListener('abort', () => host.remove());
  return root.querySelector<HTMLElement>('.docx');
}
