/** Before this way a finger may still mean something else. */
const BEGIN_PX = 8;
/** How much longer the way down must be than the one sideways. */
const STEEPNESS = 1.2;
const CLOSE_PX = 96;
const FLICK_PX = 32;
/** Pixels per millisecond. */
const FLICK_SPEED = 0.5;
const FLICK_AGE_MS = 100;
const SWALLOW_CLICK_MS = 500;
const REST_AFTER_CANCEL_MS = 180;

const CONTROLS =
  'button, a, input, textarea, select, [contenteditable]:not([contenteditable="false"]), [role="button"], [role="slider"], video, audio, canvas, svg, .orvex-assets-chat__input-bar';
const SCROLLERS = '.orvex-assets-chat, .meeting-chat-history';

interface Drag {
  finger: number;
  x: number;
  y: number;
  lastY: number;
  lastTime: number;
  velocity: number;
  isDragging: boolean;
  scroller: HTMLElement | null;
}

const scrollsItself = (element: Element): boolean => {
  const { overflowX, overflowY } = getComputedStyle(element);
  const canScroll = (overflow: string) => /auto|scroll/.test(overflow);
  return (
    (canScroll(overflowY) && element.scrollHeight > element.clientHeight) ||
    (canScroll(overflowX) && element.scrollWidth > element.clientWidth)
  );
};

/** Undefined where a pull may not begin; null on the head of the sheet, which doesn't scroll. */
function scrollerAt(target: EventTarget | null, content: HTMLElement): HTMLElement | null | undefined {
  if (!(target instanceof Element) || !content.contains(target)) return undefined;
  if (target.closest('.orvex-assets-chat-sheet__header')) return null;
  if (target.closest(CONTROLS) || window.getSelection()?.toString()) return undefined;
  const scroller = target.closest<HTMLElement>(SCROLLERS);
  if (!scroller || !content.contains(scroller) || scroller.scrollTop > 1) return undefined;
  for (let box: Element | null = target; box && box !== scroller; box = box.parentElement) {
    if (scrollsItself(box)) return undefined;
  }
  return scroller;
}

const isAtTop = ({ scroller }: Drag): boolean => !scroller || scroller.scrollTop <= 1;

/** Moves `body` with a finger that pulls `content` down, and closes it past a threshold. Returns the end of it. */
export function followPull(content: HTMLElement, body: HTMLElement, close: () => void): () => void {
  let drag: Drag | null = null;
  let swallowUntil = 0;
  let ignoreUntil = 0;

  const moveTo = (distance: number) => body.style.setProperty('--chat-sheet-drag-y', `${distance}px`);
  const fingerOf = (touches: TouchList) =>
    Array.from(touches).find(({ identifier }) => identifier === drag?.finger);
  const cancel = () => {
    if (drag?.isDragging) {
      swallowUntil = Date.now() + SWALLOW_CLICK_MS;
      ignoreUntil = Date.now() + REST_AFTER_CANCEL_MS;
      body.classList.remove('is-dragging');
      moveTo(0);
    }
    drag = null;
  };
  const measure = (current: Drag, y: number, now: number) => {
    if (y === current.lastY) return;
    current.velocity = (y - current.lastY) / Math.max(1, now - current.lastTime);
    current.lastY = y;
    current.lastTime = now;
  };

  const begin = ({ touches, target }: TouchEvent) => {
    if (touches.length > 1) return cancel();
    const now = Date.now();
    if (now < ignoreUntil) return undefined;
    swallowUntil = 0;
    const scroller = scrollerAt(target, content);
    if (scroller === undefined) return undefined;
    const [{ identifier: finger, clientX: x, clientY: y }] = Array.from(touches);
    drag = { finger, x, y, lastY: y, lastTime: now, velocity: 0, isDragging: false, scroller };
    return undefined;
  };
  const move = (event: TouchEvent) => {
    if (!drag) return;
    const touch = fingerOf(event.touches);
    if (event.touches.length > 1 || !touch || !isAtTop(drag) || !event.cancelable) return cancel();
    const [dx, dy] = [touch.clientX - drag.x, touch.clientY - drag.y];
    if (!drag.isDragging) {
      if (Math.abs(dx) < BEGIN_PX && Math.abs(dy) < BEGIN_PX) return;
      if (dy <= 0 || dy <= STEEPNESS * Math.abs(dx)) {
        drag = null;
        return;
      }
      drag.isDragging = true;
      body.classList.add('is-dragging');
    }
    event.preventDefault();
    measure(drag, touch.clientY, Date.now());
    moveTo(Math.max(0, Math.min(dy, body.offsetHeight || window.innerHeight)));
  };
  const end = (event: TouchEvent) => {
    const touch = drag && fingerOf(event.changedTouches);
    if (!drag || !touch) return;
    if (event.touches.length > 0 || !drag.isDragging) return cancel();
    const now = Date.now();
    measure(drag, touch.clientY, now);
    const distance = touch.clientY - drag.y;
    const velocity = now - drag.lastTime <= FLICK_AGE_MS ? drag.velocity : 0;
    if (event.cancelable) event.preventDefault();
    swallowUntil = now + SWALLOW_CLICK_MS;
    const isFarEnough = distance >= CLOSE_PX || (distance >= FLICK_PX && velocity >= FLICK_SPEED);
    if (!isAtTop(drag) || !isFarEnough) return cancel();
    // The sheet leaves from where the finger let go.
    drag = null;
    ignoreUntil = Infinity;
    const focused = document.activeElement;
    if (focused instanceof HTMLElement && content.contains(focused)) focused.blur();
    close();
  };
  const click = (event: MouseEvent) => {
    // Clicks made by the keyboard have no detail.
    if (event.detail === 0 || Date.now() >= swallowUntil) return;
    event.preventDefault();
    event.stopPropagation();
    swallowUntil = 0;
  };
  const hide = () => {
    if (document.visibilityState === 'hidden') cancel();
  };

  const early = { capture: true, passive: false };
  content.addEventListener('touchstart', begin, { passive: true });
  content.addEventListener('click', click, true);
  document.addEventListener('touchmove', move, early);
  document.addEventListener('touchend', end, early);
  document.addEventListener('touchcancel', cancel);
  document.addEventListener('visibilitychange', hide);
  window.addEventListener('blur', cancel);
  window.addEventListener('resize', cancel);
  return () => {
    cancel();
    content.removeEventListener('touchstart', begin);
    content.removeEventListener('click', click, true);
    document.removeEventListener('touchmove', move, early);
    document.removeEventListener('touchend', end, early);
    document.removeEventListener('touchcancel', cancel);
    document.removeEventListener('visibilitychange', hide);
    window.removeEventListener('blur', cancel);
    window.removeEventListener('resize', cancel);
  };
}
