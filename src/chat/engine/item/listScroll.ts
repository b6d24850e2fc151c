import { glide } from '~/app/base/glide';

/** Pixels from the end up to which a reader counts as following what is written there. */
const AT_END = 80;
/** Smooth ways end so near to where they lead. */
const ARRIVED = 2;
/** A list that is still for so long has come to rest. */
const MOTION_MS = 200;
/** Pixels that stay free above a question that was brought to the top. */
const QUESTION_MARGIN = 12;

/** So long a place is held against content that folds or unfolds, also on a slow phone. */
const HOLDING_MS = 1000;

/** By these a reader takes the list into his own hands. */
const TOUCHES = ['touchstart', 'wheel', 'pointerdown', 'keydown'];

const FINGER_ENDS = ['touchend', 'touchcancel'];

const idsOf = (touches: TouchList) => Array.from(touches, ({ identifier }) => identifier);

/** Ends something after a time, or sooner when the reader touches this. The returned function ends it at once. */
function untilTouched(touched: EventTarget, end: () => void, ms: number): () => void {
  const stop = () => {
    clearTimeout(timer);
    end();
    for (const touch of TOUCHES) touched.removeEventListener(touch, stop);
  };
  const timer = setTimeout(stop, ms);
  for (const touch of TOUCHES) touched.addEventListener(touch, stop, { passive: true });
  return stop;
}

/**
 * The only one that moves a conversation's list. New questions, growing answers, the keyboard and the choice of rounds
 * to share all want the list somewhere: they say so here, and the reader's own hand counts before all of them.
 */
class ListScroll {
  /** Where the list belongs; it may be out of reach until the content has its height again. */
  private wanted = 0;
  /** Where it came to stand when we moved it last. */
  private put = 0;
  /** The reader moved the list last. Else it is where we put it, though the browser may correct that by some lines. */
  private isReaders = true;
  private height: number;
  private readsEnd = false;
  /** Those that lie on the list: nothing moves under them. */
  private fingers: number[] = [];
  private movedAt = -MOTION_MS;
  /** Where a smooth way to the end leads, which gets farther while the content grows. */
  private wayTo?: number;
  private catchUp?: ReturnType<typeof setTimeout>;
  private readonly followed = new Set<ResizeObserver>();
  private stopHolding?: () => void;

  constructor(private readonly container: HTMLElement) {
    this.wanted = container.scrollTop;
    this.height = container.clientHeight;
    const listen = (type: string, listener: () => void) =>
      container.addEventListener(type, listener, { passive: true });
    listen('scroll', () => this.noteReader());
    for (const touch of TOUCHES) {
      listen(touch, () => {
        this.isReaders = true;
        this.wayTo = undefined;
      });
    }
    container.addEventListener('touchstart', (event) => this.noteFingers(event), { passive: true });
    new ResizeObserver(() => this.keepPlace()).observe(container);
  }

  get top(): number {
    return this.wanted;
  }

  /** The reader has the list in motion, and will go on for a while. */
  get isInMotion(): boolean {
    return this.fingers.length > 0 || performance.now() - this.movedAt < MOTION_MS;
  }

  moveTo(top: number): void {
    const { container } = this;
    this.wayTo = undefined;
    this.wanted = Math.max(0, top);
    if (container.scrollTop !== this.wanted) container.scrollTop = this.wanted;
    this.put = container.scrollTop;
    this.isReaders = false;
    this.readsEnd = this.distanceToEnd() <= AT_END;
  }

  toEnd({ smooth = false } = {}): void {
    const { container } = this;
    const end = container.scrollHeight - container.clientHeight;
    if (!smooth) {
      this.moveTo(end);
      return;
    }
    this.isReaders = true;
    this.wayTo = this.distanceToEnd() > ARRIVED ? end : undefined;
    container.scrollTo({ top: end, behavior: glide() });
  }

  /** Brings a question to the top, where its answer has the whole screen before it. */
  showQuestion(question: Element): void {
    this.stopHolding?.();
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
    const { isReaders, readsEnd, wayTo } = this;
    this.moveTo(this.wanted + this.topOf(row) - earlierTop);
    Object.assign(this, { isReaders, readsEnd });
    if (wayTo !== undefined) this.toEnd({ smooth: true });
  }

  /** Goes to a place, and again in each frame in which the content or the list gets another height. */
  hold(content: Element, goThere: () => void): void {
    this.stopHolding?.();
    goThere();
    const observer = new ResizeObserver(goThere);
    observer.observe(content);
    observer.observe(this.container);
    // Whoever taps the text box, or sends a question, wants the list elsewhere.
    this.stopHolding = untilTouched(document, () => observer.disconnect(), HOLDING_MS);
  }

  /** Where the reader is among these rows. The returned function goes back there, whatever has grown or shrunk since. */
  markPlace(rows: Iterable<Element>): () => void {
    const { top: edge } = this.container.getBoundingClientRect();
    const row = [...rows].find((one) => one.getBoundingClientRect().bottom > edge);
    if (!row) return () => undefined;
    const offset = edge - row.getBoundingClientRect().top;
    return () => row.isConnected && this.moveTo(this.topOf(row) + offset);
  }

  /** The conversation is gone; the next one begins anew. */
  leaveList(): void {
    this.stopHolding?.();
    clearTimeout(this.catchUp);
    for (const observer of this.followed) observer.disconnect();
    this.followed.clear();
    this.moveTo(0);
    this.readsEnd = false;
    this.isReaders = true;
  }

  /** Pixels from the beginning of the content. */
  topOf(element: Element): number {
    const { container } = this;
    const { top } = element.getBoundingClientRect();
    return top - container.getBoundingClientRect().top + container.scrollTop;
  }

  /** Keeps the end in view while the element grows, for as long as the reader stays there. */
  follow(element: Element): () => void {
    const observer = new ResizeObserver(() => this.keepEnd());
    observer.observe(element);
    this.followed.add(observer);
    return () => {
      observer.disconnect();
      this.followed.delete(observer);
    };
  }

  /** For content that still gets its last parts: follows it so long, or until the reader's next touch. */
  settle(element: Element, ms: number): () => void {
    return untilTouched(this.container, this.follow(element), ms);
  }

  private keepEnd(): void {
    clearTimeout(this.catchUp);
    if (this.fingers.length > 0 || this.followed.size === 0) return;
    if (this.isReadersMotion) this.catchUp = setTimeout(() => this.keepEnd(), MOTION_MS);
    else if (this.wayTo !== undefined) this.toEnd({ smooth: true });
    else if (this.readsEnd) this.toEnd();
  }

  /** He is on his way, and nobody sent him. */
  private get isReadersMotion(): boolean {
    return this.isReaders && this.isInMotion && this.wayTo === undefined;
  }

  /** The end of a touch is told to what the finger was put on, even if a growing answer has replaced that since. */
  private noteFingers({ target, touches, changedTouches }: TouchEvent): void {
    const down = idsOf(touches);
    this.fingers = [...this.fingers.filter((finger) => down.includes(finger)), ...idsOf(changedTouches)];
    const release = (event: Event) => {
      const { changedTouches: lifted, targetTouches: rest } = event as TouchEvent;
      const gone = idsOf(lifted);
      this.fingers = this.fingers.filter((finger) => !gone.includes(finger));
      if (this.fingers.length === 0) this.readsEnd = this.distanceToEnd() <= AT_END;
      if (rest.length === 0) for (const end of FINGER_ENDS) target?.removeEventListener(end, release);
    };
    for (const end of FINGER_ENDS) target?.addEventListener(end, release, { passive: true });
  }

  private distanceToEnd(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.container;
    return scrollHeight - scrollTop - clientHeight;
  }

  private noteReader(): void {
    const { scrollTop, clientHeight } = this.container;
    const toEnd = this.distanceToEnd();
    if (this.isReaders) {
      // A row that was kept in its place has moved the list, too.
      if (Math.abs(scrollTop - this.wanted) > 1) this.movedAt = performance.now();
    } else {
      // Neither he nor we, but far: it was put back when a page that lay over it went, say. Shorter content does it, too,
      // and so does content that grows until the place is within reach.
      const wasWithinReach = this.wanted - this.put < 1;
      // A list that has got taller moves down, and by now its content may have grown: `keepPlace` is about to see to it.
      const isResized = clientHeight !== this.height;
      const isMoved =
        wasWithinReach && !isResized && Math.abs(scrollTop - this.put) > AT_END && toEnd > ARRIVED;
      if (!isMoved) return;
      this.put = scrollTop;
    }
    this.wanted = scrollTop;
    this.readsEnd = toEnd <= AT_END;
    if (this.wayTo === undefined || scrollTop < this.wayTo - ARRIVED) return;
    if (toEnd <= ARRIVED) this.wayTo = undefined;
    else this.toEnd({ smooth: true });
  }

  /** The keyboard, or a bar below the list, has taken or left room: the last lines stay in view, else the first. */
  private keepPlace(): void {
    const { clientHeight, scrollHeight } = this.container;
    const before = this.height;
    // A covered list may have no height; it comes back to the one it had.
    if (!clientHeight || clientHeight === before) return;
    this.height = clientHeight;
    if (this.isReadersMotion) return;
    // Content that is followed may have grown in the same frame.
    const isFollowing = this.wayTo !== undefined || (this.readsEnd && this.followed.size > 0);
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
