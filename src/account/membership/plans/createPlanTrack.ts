/** How much narrower a card is than the frame, so that its neighbours look in; and the space between two. */
const PEEK_PX = 72;
const GAP_PX = 12;

const GLIDE_MS = 320;
const GLIDE = `transform ${GLIDE_MS}ms cubic-bezier(0.22, 1, 0.36, 1)`;
/** How far a throw carries on, in time at its speed. */
const THROW_MS = 120;
/** So much of a card's way turns the page. */
const ENOUGH = 0.18;
/** Farther there are no copies to see. */
const MOST_CARDS = 3;

/** How many cards the row moves on when a finger lets go of it. */
export function cardsAfter(offset: number, speed: number, step: number): number {
  const thrown = Math.round(-(offset + THROW_MS * speed) / step);
  if (thrown) return Math.max(-MOST_CARDS, Math.min(MOST_CARDS, thrown));
  return Math.abs(offset) > ENOUGH * step ? -Math.sign(offset) : 0;
}

/** The slide that shows a card, in whichever copy is nearest. */
export function nearestSlide(card: number, position: number, count: number): number {
  const slides = [card, card + count, card + 2 * count];
  const distance = (slide: number) => Math.abs(slide - position);
  return slides.reduce((best, slide) => (distance(slide) < distance(best) ? slide : best));
}

interface Touch {
  pointerId: number;
  startX: number;
  lastX: number;
  lastTime: number;
  /** Pixels per millisecond. */
  speed: number;
  /** Where the row had been caught. */
  from: number;
}

export interface PlanTrack {
  /** Shows a card: by the shorter way, or at once. */
  show: (card: number, isAnimated: boolean) => void;
  end: () => void;
}

/**
 * A row of cards without an end, which follows the finger. The frame's only child holds all cards three times, and rests
 * on the copy in the middle. Nothing but its transform changes on the way.
 */
export function createPlanTrack(
  frame: HTMLElement,
  count: number,
  onCard: (card: number) => void,
): PlanTrack {
  const track = frame.firstElementChild as HTMLElement;
  let position = count;
  let touch: Touch | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const stepPx = () => frame.clientWidth - PEEK_PX + GAP_PX;
  const cardOf = (slide: number) => ((slide % count) + count) % count;

  function place(offset: number, isAnimated = false): void {
    track.style.transition = isAnimated ? GLIDE : 'none';
    track.style.transform = `translate3d(calc(${-position} * (100% - ${PEEK_PX - GAP_PX}px) + ${offset}px), 0, 0)`;
  }

  function rest(): void {
    position = count + cardOf(position);
    place(0);
  }

  function moveTo(slide: number, isAnimated: boolean): void {
    clearTimeout(timer);
    position = slide;
    place(0, isAnimated);
    if (isAnimated) timer = setTimeout(rest, GLIDE_MS);
    onCard(cardOf(slide));
  }

  function catchRow({ pointerId, clientX, target }: PointerEvent): void {
    const step = stepPx();
    if (touch || step <= 0 || (target as Element).closest('button, input, a, label, textarea')) return;
    clearTimeout(timer);
    // It may be on its way: it stops where it is.
    const { m41: x } = new DOMMatrix(getComputedStyle(track).transform);
    const slide = Math.round(-x / step);
    const from = x + slide * step;
    position = count + cardOf(slide);
    place(from);
    touch = { pointerId, startX: clientX, lastX: clientX, lastTime: performance.now(), speed: 0, from };
    frame.setPointerCapture(pointerId);
  }

  function drag({ pointerId, clientX }: PointerEvent): void {
    if (touch?.pointerId !== pointerId) return;
    const now = performance.now();
    touch.speed = (clientX - touch.lastX) / Math.max(1, now - touch.lastTime);
    touch.lastX = clientX;
    touch.lastTime = now;
    const offset = touch.from + clientX - touch.startX;
    place(offset);
    onCard(cardOf(Math.round(position - offset / stepPx())));
  }

  function release({ pointerId }: PointerEvent): void {
    if (touch?.pointerId !== pointerId) return;
    const { from, startX, lastX, speed } = touch;
    touch = undefined;
    moveTo(position + cardsAfter(from + lastX - startX, speed, stepPx()), true);
  }

  const listeners = { pointerdown: catchRow, pointermove: drag, pointerup: release, pointercancel: release };
  const names = Object.keys(listeners) as (keyof typeof listeners)[];
  for (const name of names) frame.addEventListener(name, listeners[name]);
  place(0);
  return {
    show: (card, isAnimated) =>
      moveTo(isAnimated ? nearestSlide(card, position, count) : count + card, isAnimated),
    end: () => {
      clearTimeout(timer);
      for (const name of names) frame.removeEventListener(name, listeners[name]);
    },
  };
}
