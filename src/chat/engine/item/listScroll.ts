/** Pixels from the end up to which a reader counts as following what is written there. */
const AT_END = 80;
/** A list that is still for so long has come to rest. */
const MOTION_MS = 200;
/** Pixels that stay free above a question that was brought to the top. */
const QUESTION_MARGIN = 12;

/** So long a place is held against content that folds or unfolds, also on a slow phone. */
const HOLDING_MS = 1000;

/** By these a reader takes the list into his own hands. */
const TOUCHES = ['touchstart', 'wheel', 'pointerdown', 'keydown'];

/**
 * The only one that moves a conversation's list. New questions, growing answers, the keyboard and the choice of rounds
 * to share all want the list somewhere: they say so here, and the reader's own hand counts before all of them.
 */
class ListScroll {
  /** Where the list belongs; it may be out of reach until the content has its height again. */
  private wanted = 0;
  /** The reader moved the list last. Else it is where we put it, though the browser may correct that by some lines. */
  private isReaders = true;
  private height: number;
  private readsEnd = false;
  /** A finger lies on the list: nothing moves under it. */
  private isHeld = false;
  private movedAt = -MOTION_MS;
  private readonly followed = new Set<ResizeObserver>();
  private stopHolding?: () => void;

  constructor(private readonly container: HTMLElement) {
    this.wanted = container.scrollTop;
    this.height = container.clientHeight;
    const listen = (type: string, listener: () => void) =>
      container.addEventListener(type, listener, { passive: true });
    listen('scroll', () => this.noteReader());
    listen('touchstart', () => (this.isHeld = true));
    for (const touch of TOUCHES) listen(touch, () => (this.isReaders = true));
    for (const end of ['touchend', 'touchcancel']) {
      listen(end, () => {
        this.isHeld = false;
        this.readsEnd = this.distanceToEnd() <= AT_END;
      });
    }
    new ResizeObserver(() => this.keepPlace()).observe(container);
  }

  get top(): number {
    return this.wanted;
  }

  /** The reader has the list in motion, and will go on for a while. */
  get isInMotion(): boolean {
    return this.isHeld || performance.now() - this.movedAt < MOTION_MS;
  }

  moveTo(top: number): void {
    const { container } = this;
    this.wanted = Math.max(0, top);
    if (container.scrollTop !== this.wanted) container.scrollTop = this.wanted;
    this.isReaders = false;
    this.readsEnd = this.distanceToEnd() <= AT_END;
  }

  toEnd({ smooth = false } = {}): void {
    const { container } = this;
    if (smooth) container.scrollTo({ top: container.scrollHeight, behavior: 'smooth' });
    else this.moveTo(container.scrollHeight - container.clientHeight);
  }

  /** Brings a question to the top, where its answer has the whole screen before it. */
  showQuestion(question: Element): void {
    this.moveTo(this.topOf(question) - QUESTION_MARGIN);
  }

  /** The least way that shows a row whole, or the end of one that is taller than the list. */
  showRow(row: Element): void {
    const list = this.container.getBoundingClientRect();
    const { top, bottom, height } = row.getBoundingClientRect();
    const now = this.container.scrollTop;
    if (height > list.height || bottom > list.bottom) this.moveTo(now + bottom - list.bottom);
    else if (top < list.top) this.moveTo(now + top - list.top);
  }

  /**
   * What is before this row has grown or shrunk; it stays where the reader saw it. He may have the list in motion, or be
   * at the end of an answer that has grown in the same moment.
   */
  keepRow(row: Element, earlierTop: number): void {
    const { isReaders, readsEnd } = this;
    this.moveTo(this.wanted + this.topOf(row) - earlierTop);
    Object.assign(this, { isReaders, readsEnd });
  }

  /** Goes to a place, and again in each frame in which the content or the list gets another height. */
  hold(content: Element, goThere: () => void): void {
    this.stopHolding?.();
    goThere();
    const observer = new ResizeObserver(goThere);
    observer.observe(content);
    observer.observe(this.container);
    this.stopHolding = this.untilTouched(() => observer.disconnect(), HOLDING_MS);
  }

  /** Pixels from the beginning of the content. */
  topOf(element: Element): number {
    const { container } = this;
    const { top } = element.getBoundingClientRect();
    return top - container.getBoundingClientRect().top + container.scrollTop;
  }

  /** Keeps the end in view while the element grows, for as long as the reader stays there. */
  follow(element: Element): () => void {
    const observer = new ResizeObserver(() => {
      if (this.readsEnd && !this.isHeld) this.toEnd();
    });
    observer.observe(element);
    this.followed.add(observer);
    return () => {
      observer.disconnect();
      this.followed.delete(observer);
    };
  }

  /** For content that still gets its last parts: follows it so long, or until the reader's next touch. */
  settle(element: Element, ms: number): () => void {
    return this.untilTouched(this.follow(element), ms);
  }

  private untilTouched(end: () => void, ms: number): () => void {
    const stop = () => {
      clearTimeout(timer);
      end();
      for (const touch of TOUCHES) this.container.removeEventListener(touch, stop);
    };
    const timer = setTimeout(stop, ms);
    for (const touch of TOUCHES) this.container.addEventListener(touch, stop, { passive: true });
    return stop;
  }

  private distanceToEnd(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.container;
    return scrollHeight - scrollTop - clientHeight;
  }

  private noteReader(): void {
    if (!this.isReaders) return;
    const { scrollTop } = this.container;
    // A row that was kept in its place has moved the list, too.
    if (Math.abs(scrollTop - this.wanted) > 1) this.movedAt = performance.now();
    this.wanted = scrollTop;
    this.readsEnd = this.distanceToEnd() <= AT_END;
  }

  /** The keyboard, or a bar below the list, has taken or left room: the last lines stay in view, else the first. */
  private keepPlace(): void {
    const { clientHeight, scrollHeight } = this.container;
    const before = this.height;
    // A covered list may have no height; it comes back to the one it had.
    if (!clientHeight || clientHeight === before) return;
    this.height = clientHeight;
    // Content that is followed may have grown in the same frame.
    const isFollowing = this.readsEnd && this.followed.size > 0;
    const readEnd = isFollowing || (before > 0 && scrollHeight - this.wanted - before <= AT_END);
    if (readEnd && scrollHeight > before) this.toEnd();
    else this.moveTo(this.wanted);
  }
}

const owners = new WeakMap<HTMLElement, ListScroll>();

export function listScroll(container: HTMLElement): ListScroll {
  const owner = owners.get(container) ?? new ListScroll(container);
  owners.set(container, owner);
  return owner;
}
