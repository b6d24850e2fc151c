import { isIosDevice } from '~/app/host/userAgent';
import { readDataUrl } from '~/app/base/records/readDataUrl';
import { xmlText } from '~/app/base/text/xmlText';
import { loadPicture } from '../pictures/loadPicture';

/**
 * Draws an element as the browser itself would: as the content of an SVG picture. Such a picture loads nothing, so
 * whatever the element shows has to stand in it: the page's style sheets, the fonts in use, and pictures as data.
 */

const WEBKIT_MS = 300;
const NO_PICTURE = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';
const FONT_FACE = /@font-face\s*\{[^}]*\}/g;
const WEIGHTS: Record<string, string> = { normal: '400', bold: '700' };

const nameFont = (family: string, weight: string, style: string) =>
  [family.replace(/["']/g, ''), WEIGHTS[weight] ?? weight, style].join(' ').trim();

const VIEW_SHARE = /([\s:(,])(-?[\d.]+)[dls]?v([hw])\b/g;

/** A picture is a view of its own, and much higher than a phone: whatever takes its share of it would push the rest out. */
const withFixedView = (css: string) =>
  css.replace(VIEW_SHARE, (_share, before: string, amount: string, side: string) => {
    const whole = side === 'h' ? window.innerHeight : window.innerWidth;
    return `${before}${(Number(amount) * whole) / 100}px`;
  });

async function fetchDataUrl(address: string): Promise<string> {
  const response = await fetch(address, { referrerPolicy: 'no-referrer' });
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return readDataUrl(await response.blob());
}

/** `@font-face` rules name many fonts, of which a page loads a few. */
function isFontLoaded(rule: string, loaded: Set<string>): boolean {
  const read = (property: string, usual = 'normal') =>
    new RegExp(`${property}\\s*:\\s*([^;}]+)`).exec(rule)?.[1].trim() ?? usual;
  return loaded.has(nameFont(read('font-family', ''), read('font-weight'), read('font-style')));
}

async function embedFont(rule: string, sheet: string): Promise<string> {
  const address = /url\(\s*["']?([^"')]+)/.exec(rule)?.[1];
  if (!address || address.startsWith('data:')) return rule;
  const data = await fetchDataUrl(new URL(address, sheet).href).catch(() => '');
  return data && rule.replace(/src\s*:[^;}]+/, `src:url(${data})`);
}

/** As they were written: what the browser gives back of parsed rules lacks shorthands with variables in them. */
async function readSheet(sheet: Element): Promise<string> {
  if (!(sheet instanceof HTMLLinkElement)) return withFixedView(sheet.textContent ?? '');
  const text = await (await fetch(sheet.href)).text();
  const faces = [...document.fonts].filter(({ status }) => status === 'loaded');
  const loaded = new Set(faces.map(({ family, weight, style }) => nameFont(family, weight, style)));
  const fonts = (text.match(FONT_FACE) ?? []).filter((rule) => isFontLoaded(rule, loaded));
  const embedded = await Promise.all(fonts.map((rule) => embedFont(rule, sheet.href)));
  return withFixedView(text.replace(FONT_FACE, '')) + embedded.join('');
}

async function pageStyles(): Promise<string> {
  const sheets = document.querySelectorAll('link[rel=stylesheet], head style');
  return (await Promise.all(Array.from(sheets, readSheet))).join('\n');
}

const SVG = 'http://www.w3.org/2000/svg';

function toPicture(element: HTMLElement, width: number, height: number, css: string): Promise<string> {
  const svg = document.createElementNS(SVG, 'svg');
  // The theme and its colours hang on the document's own element.
  for (const { name, value } of document.documentElement.attributes) svg.setAttribute(name, value);
  svg.setAttribute('width', String(width));
  svg.setAttribute('height', String(height));
  const style = document.createElementNS(SVG, 'style');
  style.textContent = css;
  const frame = document.createElementNS(SVG, 'foreignObject');
  frame.setAttribute('width', '100%');
  frame.setAttribute('height', '100%');
  const body = document.createElement('body');
  body.append(element.cloneNode(true));
  for (const { style } of body.querySelectorAll<HTMLElement>('[style*="vh"], [style*="vw"]'))
    style.cssText = withFixedView(style.cssText);
  frame.append(body);
  svg.append(style, frame);
  const text = xmlText(new XMLSerializer().serializeToString(svg));
  return readDataUrl(new Blob([text], { type: 'image/svg+xml' }));
}

/** What stands behind a boundary isn't copied along with the element that holds it: a picture takes its place. */
export async function pictureBehind(host: HTMLElement, content: ShadowRoot): Promise<HTMLImageElement> {
  const { offsetWidth: width, offsetHeight: height } = host;
  const whole = document.createElement('div');
  whole.style.font = getComputedStyle(host).font;
  whole.append(...Array.from(content.childNodes, (node) => node.cloneNode(true)));
  const picture = new Image(width, height);
  picture.src = await toPicture(whole, width, height, '');
  return picture;
}

/** Takes an element's pictures into it, before it is measured and drawn. One that can't be read stays blank. */
export async function embedPictures(element: HTMLElement): Promise<void> {
  const pictures = Array.from(element.querySelectorAll('img')).filter(({ src }) => !src.startsWith('data:'));
  await Promise.all(
    pictures.map(async (picture) => {
      const { currentSrc, src } = picture;
      picture.removeAttribute('srcset');
      picture.removeAttribute('loading');
      picture.src = await fetchDataUrl(currentSrc || src).catch(() => NO_PICTURE);
    }),
  );
  await Promise.all(
    Array.from(element.querySelectorAll('img'), (picture) => picture.decode().catch(() => undefined)),
  );
}

/** A picture of an element that stands on the page, with its pictures in it; `scale` pixels for each of the element's. */
export async function drawElement(
  element: HTMLElement,
  scale: number,
  type: 'image/png' | 'image/jpeg' = 'image/png',
): Promise<Blob> {
  const { offsetWidth: width, offsetHeight: height } = element;
  const picture = await loadPicture(await toPicture(element, width, height, await pageStyles()));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(width * scale);
  canvas.height = Math.round(height * scale);
  const context = canvas.getContext('2d');
  const draw = () => context?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  draw();
  if (isIosDevice()) {
    // WebKit calls it loaded before the fonts and pictures in it are; drawing all of it, in its final size, sets them going.
    await new Promise((resolve) => setTimeout(resolve, WEBKIT_MS));
    context?.clearRect(0, 0, canvas.width, canvas.height);
    draw();
  }
  const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type));
  // Phones give back the memory of a canvas late.
  canvas.width = 0;
  if (!drawn) throw new Error('The picture is larger than this browser draws');
  return drawn;
}
