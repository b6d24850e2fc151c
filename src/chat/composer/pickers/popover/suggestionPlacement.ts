/** Where the popover stands in the window, in pixels. */
export interface SuggestionPlacement {
  left: number;
  width: number;
  maxHeight: number;
  /** One of the two. */
  top?: number;
  bottom?: number;
}

/** Between the popover and what it belongs to, and to the edges of the window. */
const GAP = 8;
const MAX_HEIGHT = 320;

const clamp = (value: number, low: number, high: number) => Math.max(low, Math.min(value, high));

/** The whole composer, so that its chips and attachments stay in sight. */
const boxAround = (input: HTMLElement): Element =>
  input.closest('.orvex-work-unified-composer') ?? input.closest('.orvex-composer-shell') ?? input;

/** Nothing while the selection lies elsewhere, or has no place yet. */
function caretBox(input: HTMLElement): DOMRect | undefined {
  const selection = document.getSelection();
  const range = selection?.rangeCount ? selection.getRangeAt(0) : undefined;
  const box = range && input.contains(range.startContainer) ? range.getBoundingClientRect() : undefined;
  return box?.height ? box : undefined;
}

/** Beside the caret, on the side with more room. */
function besideCaret(input: HTMLElement, box: DOMRect, viewTop: number, viewBottom: number) {
  const page = input.closest('.app-container')?.getBoundingClientRect();
  const top = Math.max(viewTop, page?.top ?? 0);
  const bottom = Math.min(viewBottom, page?.bottom ?? viewBottom);
  const caret = caretBox(input);
  const caretTop = clamp(caret?.top ?? box.top + 20, top, bottom);
  const caretBottom = clamp(caret?.bottom ?? caretTop + 24, caretTop, bottom);
  const above = Math.max(0, caretTop - top - GAP);
  const below = Math.max(0, bottom - caretBottom - GAP);
  return above > below
    ? { bottom: window.innerHeight - caretTop + GAP, maxHeight: Math.min(MAX_HEIGHT, above) }
    : { top: caretBottom + GAP, maxHeight: Math.min(MAX_HEIGHT, below) };
}

/** Over the composer; in the fullscreen input, which leaves no room there, beside the caret. */
export function placeSuggestions(input: HTMLElement): SuggestionPlacement | undefined {
  const view = window.visualViewport;
  const viewTop = view?.offsetTop ?? 0;
  const viewLeft = view?.offsetLeft ?? 0;
  const viewWidth = view?.width ?? window.innerWidth;
  const box = boxAround(input).getBoundingClientRect();
  if (!box.width) return undefined;

  const width = Math.min(box.width, viewWidth - 2 * GAP);
  const left = Math.max(viewLeft + GAP, Math.min(box.left, viewLeft + viewWidth - width - GAP));
  if (input.dataset.inlineTags === 'true' && input.closest('.expand-box-input')) {
    const viewBottom = view ? viewTop + view.height : window.innerHeight;
    return { left, width, ...besideCaret(input, box, viewTop, viewBottom) };
  }
  const maxHeight = clamp(box.top - viewTop - 2 * GAP, 0, MAX_HEIGHT);
  return { left, width, bottom: window.innerHeight - box.top + GAP, maxHeight };
}

/** Tells of everything that may move the input, at most once a frame. Returns its undo. */
export function watchPlacement(input: HTMLElement, onMove: () => void): () => void {
  let frame = 0;
  const schedule = () => {
    if (!frame)
      frame = requestAnimationFrame(() => {
        frame = 0;
        onMove();
      });
  };
  const sources: [EventTarget | null, string, boolean?][] = [
    [window, 'resize'],
    [window, 'scroll', true],
    [window.visualViewport, 'resize'],
    [window.visualViewport, 'scroll'],
  ];
  if (input.dataset.inlineTags === 'true') sources.push([document, 'selectionchange']);
  for (const [source, name, capture] of sources) source?.addEventListener(name, schedule, capture);
  const observer = window.ResizeObserver && new ResizeObserver(schedule);
  observer?.observe(input);
  observer?.observe(boxAround(input));
  return () => {
    for (const [source, name, capture] of sources) source?.removeEventListener(name, schedule, capture);
    observer?.disconnect();
    cancelAnimationFrame(frame);
  };
}
