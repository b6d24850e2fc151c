export const COVER_MESSAGE = 'orvex-creative-cover';

/**
 * Runs within a creative that nobody sees: waits until it has come to rest, and sends a picture of it to the page
 * around it. Given to `addFrameScript`. Such a document is a stranger to every host, so that whatever it shows from an
 * address can't be drawn: it ends without a picture.
 */
export function coverSnapshotScript(
  type: string,
  requestId: string,
  origin: string,
  width: number,
  height: number,
  maxBytes: number,
): void {
  const MAX_ELEMENTS = 5000;
  const MAX_CANVAS_PIXELS = 2_000_000;
  /** Copies begin their animations anew, so they get them over at once. */
  const AT_REST =
    '*, ::before, ::after { animation-duration: 0s !important; animation-delay: 0s !important; transition: none !important }';

  // Charts would draw nine times as many pixels on a phone as the picture has.
  Object.defineProperty(window, 'devicePixelRatio', { value: 1 });

  function check(isRight: boolean, fault: string) {
    if (!isRight) throw new Error(fault);
  }
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

  function isSeen(element: Element): boolean {
    const { width: across, height: down, left, top, right, bottom } = element.getBoundingClientRect();
    return across > 0 && down > 0 && right > 0 && bottom > 0 && left < width && top < height;
  }

  /** Of what is drawn on a canvas; undefined while that is nothing, or of one colour. */
  function fingerprint(canvas: HTMLCanvasElement): number | undefined {
    if (!canvas.width || !canvas.height) return undefined;
    check(canvas.width * canvas.height <= MAX_CANVAS_PIXELS, 'A canvas is too large');
    const context = canvas.getContext('2d');
    if (!context) throw new Error('A canvas is closed');
    const pixels = new Uint32Array(context.getImageData(0, 0, canvas.width, canvas.height).data.buffer);
    let hash = 2_166_136_261;
    let hasInk = false;
    let hasContrast = false;
    for (let index = 0; index < pixels.length; index += 4) {
      hasInk = hasInk || pixels[index] > 0xff_ff_ff;
      hasContrast = hasContrast || pixels[index] !== pixels[0];
      hash = Math.imul(hash ^ pixels[index], 16_777_619);
    }
    return hasInk && hasContrast ? hash : undefined;
  }

  async function awaitFiles() {
    await Promise.race([document.fonts.ready, wait(2000)]);
    const loads = Array.from(document.images, (picture) => {
      if (picture.complete) return undefined;
      return new Promise((resolve) => {
        picture.addEventListener('load', resolve);
        picture.addEventListener('error', resolve);
      });
    });
    await Promise.race([Promise.all(loads), wait(3000)]);
  }

  async function awaitRest() {
    let changedAt = performance.now();
    const watch = new MutationObserver(() => {
      changedAt = performance.now();
    });
    watch.observe(document, { childList: true, subtree: true, attributes: true, characterData: true });
    await awaitFiles();
    const start = performance.now();
    let drawing = '';
    let drawnAt = start;
    for (let now = start; ; now = performance.now()) {
      const prints = Array.from(document.querySelectorAll('canvas')).filter(isSeen).map(fingerprint);
      if (prints.join() !== drawing) {
        drawing = prints.join();
        drawnAt = now;
      }
      const isDrawn = !prints.length || (!prints.includes(undefined) && now - drawnAt >= 600);
      const isAtRest = isDrawn && now - changedAt >= 500 && now - start >= (prints.length ? 3000 : 2000);
      if (isAtRest || now - start >= 5000) {
        watch.disconnect();
        check(isDrawn, 'A canvas is blank, or never comes to rest');
        return;
      }
      await wait(200);
    }
  }

  /** Throws for another host's sheet. */
  function copySheet(sheet: CSSStyleSheet): HTMLStyleElement {
    const rules = Array.from(sheet.cssRules);
    for (const rule of rules)
      if (rule instanceof CSSImportRule && rule.styleSheet) copySheet(rule.styleSheet);
    const style = document.createElement('style');
    style.media = sheet.media.mediaText;
    // Old web views give back rules without the shorthands that have variables in them.
    style.textContent = sheet.ownerNode?.textContent || rules.map(({ cssText }) => cssText).join('\n');
    return style;
  }

  /** A copied canvas is blank. */
  function pictureOf(canvas: HTMLCanvasElement): HTMLImageElement {
    const picture = new Image();
    picture.src = canvas.toDataURL();
    const style = getComputedStyle(canvas);
    for (const name of Array.from(style)) picture.style.setProperty(name, style.getPropertyValue(name));
    return picture;
  }

  function copyBody(): Node {
    const { body } = document;
    const elements = [body, ...Array.from(body.querySelectorAll('*'))];
    check(elements.length <= MAX_ELEMENTS, 'The page is too long');
    for (const element of elements.filter(isSeen)) {
      const isForeign = element instanceof HTMLImageElement && !element.currentSrc.startsWith('data:');
      const grounds = [null, '::before', '::after'].map(
        (part) => getComputedStyle(element, part).backgroundImage,
      );
      check(!isForeign && !/url\(/i.test(grounds.join()), 'A picture comes from elsewhere');
    }
    const copy = body.cloneNode(true) as HTMLElement;
    const canvases = body.querySelectorAll('canvas');
    copy.querySelectorAll('canvas').forEach((blank, index) => {
      if (isSeen(canvases[index])) blank.replaceWith(pictureOf(canvases[index]));
    });
    copy.querySelectorAll('script, iframe').forEach((element) => element.remove());
    return copy;
  }

  /** HTML allows comments and attributes that would make the whole picture invalid. */
  function cleanForXml(root: Element) {
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_COMMENT);
    const comments: Node[] = [];
    while (walker.nextNode()) comments.push(walker.currentNode);
    for (const comment of comments) comment.parentNode?.removeChild(comment);
    for (const element of [root, ...Array.from(root.querySelectorAll('*'))])
      for (const { name, namespaceURI } of Array.from(element.attributes))
        if (!namespaceURI && !/^(?!xmlns)[a-z_][\w.-]*$/i.test(name)) element.removeAttribute(name);
  }

  /** What lies behind a page that is shorter than the picture. */
  function groundColour(): string {
    const grounds = [document.documentElement, document.body].map((element) => getComputedStyle(element));
    const coloured = grounds.find(({ backgroundColor }) => !backgroundColor.endsWith(', 0)'));
    const hasPicture = grounds.some(({ backgroundImage }) => backgroundImage !== 'none');
    return coloured?.backgroundColor ?? (hasPicture ? '#080d18' : '#fff');
  }

  async function drawPage(): Promise<HTMLImageElement> {
    const atRest = document.createElement('style');
    atRest.textContent = AT_REST;
    const page = document.documentElement.cloneNode(false) as HTMLElement;
    page.style.fontSize = getComputedStyle(document.documentElement).fontSize;
    page.append(...Array.from(document.styleSheets, copySheet), atRest, copyBody());
    cleanForXml(page);

    const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
    // Variables, themes and sizes hang on the root, and that is the picture's now.
    for (const { name, value } of Array.from(page.attributes)) svg.setAttribute(name, value);
    svg.setAttribute('width', String(width));
    svg.setAttribute('height', String(height));
    const frame = document.createElementNS(svg.namespaceURI, 'foreignObject');
    frame.setAttribute('width', '100%');
    frame.setAttribute('height', '100%');
    const block = document.createElement('div');
    block.style.cssText = `width:${width}px;height:${height}px;overflow:hidden;background:${groundColour()}`;
    block.append(page);
    frame.append(block);
    svg.append(frame);
    const text = new XMLSerializer()
      .serializeToString(svg)
      .replace(/[^\t\n\r\x20-\uD7FF\uE000-\uFFFD\u{10000}-\u{10FFFF}]/gu, '');
    const picture = new Image();
    picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(text)}`;
    await picture.decode();
    return picture;
  }

  async function takePicture(): Promise<string> {
    await awaitRest();
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width, height });
    const context = canvas.getContext('2d');
    const page = await drawPage();
    // WebKit calls it loaded before the pictures in it are; drawing it once sets them going.
    context?.drawImage(page, 0, 0);
    await wait(300);
    context?.drawImage(page, 0, 0);
    for (const quality of [0.76, 0.66, 0.56, 0.46]) {
      const data = canvas.toDataURL('image/jpeg', quality);
      if (data.length * 0.75 <= maxBytes) return data;
    }
    throw new Error('The picture is too large');
  }

  const send = (answer: object) =>
    window.parent.postMessage(Object.assign({ type, requestId }, answer), origin);
  document.addEventListener('DOMContentLoaded', () => {
    takePicture().then(
      (data) => send({ ok: true, width, height, data }),
      () => send({ ok: false }),
    );
  });
}
