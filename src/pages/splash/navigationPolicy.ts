import { Gesture, type Point } from './Gesture';
import { hasOpenModal, isInTextEntry, isOnControl } from './pageParts';
import { scrollContainerOf } from './scrollContainerOf';

export type SplashMessage = { action: 'visibility'; hidden: boolean } | { action: 'contextChanged' };

/** So many pixels onwards hide the phone's bar, so many back show it. */
const HIDES = 24;
const SHOWS = 12;
const WHEEL_MS = 900;

function pointOf(event: PointerEvent | TouchEvent): Point {
  const at = 'touches' in event ? (event.touches[0] ?? event.changedTouches[0] ?? {}) : event;
  return { x: at.clientX || 0, y: at.clientY || 0 };
}

/** The page's own scripts may send events, too; some events don't tell who sent them. */
const isByUser = (event: Event) => event.isTrusted !== false;

const addressOf = (): string => {
  try {
    return location.href;
  } catch {
    return '';
  }
};

/**
 * Decides when the phone's bar above somebody else's page makes room for it. Once the reader has gone on from where the
 * page began, the bar stays.
 */
export function navigationPolicy(post: (message: SplashMessage) => void) {
  let hidden = false;
  let paused = false;
  let nativePaused = false;
  let focusPaused = isInTextEntry(document.activeElement);
  let modalPaused = hasOpenModal();
  let disabled = false;
  let interacted = false;
  let gesture: Gesture | undefined;
  let clickTarget: EventTarget | null = null;
  let routeKey = addressOf();
  const timers = new Set<ReturnType<typeof setTimeout>>();

  function setHidden(value: boolean): void {
    if (hidden === value) return;
    hidden = value;
    post({ action: 'visibility', hidden });
  }

  function leaveContext(): void {
    clickTarget = null;
    disabled = true;
    setHidden(false);
    post({ action: 'contextChanged' });
  }

  function refreshPaused(isForced: boolean): void {
    const wanted = nativePaused || focusPaused || modalPaused;
    if (disabled || (!isForced && wanted === paused)) return;
    paused = wanted;
    setHidden(false);
  }
  refreshPaused(true);

  return {
    begin(event: PointerEvent | TouchEvent): void {
      if (!isByUser(event)) return;
      if (isOnControl(event.target)) {
        gesture = new Gesture(pointOf(event));
        return;
      }
      const container = scrollContainerOf(event.target);
      if (!container) return;
      interacted = true;
      gesture = new Gesture(pointOf(event), container);
    },

    move(event: PointerEvent | TouchEvent): void {
      if (isByUser(event)) gesture?.move(pointOf(event));
    },

    end(event: PointerEvent | TouchEvent): void {
      if (!gesture) return;
      // The browser takes the finger for scrolling; its touch goes on.
      const isTaken = event.type === 'pointercancel' && (event as PointerEvent).pointerType !== 'mouse';
      if (isTaken && gesture.container) return;
      if (!gesture.container) {
        const isPress = !event.type.endsWith('cancel') && !gesture.moved && !gesture.horizontal;
        clickTarget = isPress ? event.target : null;
      }
      gesture = undefined;
    },

    wheel(event: WheelEvent): void {
      const { target, deltaX, deltaY } = event;
      if (!isByUser(event) || isOnControl(target)) return;
      if (Math.abs(deltaX) >= Math.abs(deltaY) || Math.abs(deltaY) < 1) return;
      const container = scrollContainerOf(target);
      if (!container) return;
      interacted = true;
      gesture = new Gesture({ x: 0, y: 0 }, container);
      gesture.moved = true;
      gesture.push(deltaY > 0 ? 1 : -1);
      const timer = setTimeout(() => {
        timers.delete(timer);
        if (gesture?.container === container) gesture = undefined;
      }, WHEEL_MS);
      timers.add(timer);
    },

    scroll(event: Event): void {
      if (paused || disabled || !isByUser(event) || !gesture?.hasMotion || gesture.horizontal) return;
      const { container, expected } = gesture;
      if (!container || scrollContainerOf(event.target) !== container || isInTextEntry(container)) return;
      const { scrollTop: top, scrollLeft: left } = container;
      const [dy, dx] = [top - gesture.base.top, Math.abs(left - gesture.base.left)];
      gesture.hasMotion = false;
      if (dx > Math.abs(dy) || dx > 8) {
        gesture.horizontal = true;
        return;
      }
      // At its end the page swings back by itself.
      const isBounce = top > 0 && expected * dy < 0;
      if (isBounce || (top > 0 && dy < HIDES && dy > -SHOWS)) return;
      gesture.measureFromHere();
      setHidden(top > 0 && dy >= HIDES);
    },

    click(event: Event): void {
      if (!isByUser(event) || !clickTarget || event.target !== clickTarget) return;
      if (!isOnControl(event.target)) return;
      interacted = true;
      leaveContext();
    },

    routeChanged(): void {
      const key = addressOf();
      if (key === routeKey) return;
      routeKey = key;
      if (interacted) leaveContext();
    },

    focusIn({ target }: Event): void {
      if (!isInTextEntry(target)) return;
      focusPaused = true;
      modalPaused ||= hasOpenModal();
      refreshPaused(true);
    },

    focusOut(): void {
      focusPaused = false;
      modalPaused = hasOpenModal();
      refreshPaused(false);
    },

    pageChanged(): void {
      if (disabled) return;
      modalPaused = hasOpenModal();
      refreshPaused(false);
    },

    nativeState(event: Event): void {
      const wanted = Object((event as CustomEvent).detail) as { disabled?: unknown; paused?: unknown };
      if (wanted.disabled === true) {
        disabled = true;
        gesture = undefined;
        setHidden(false);
      } else {
        nativePaused = Boolean(wanted.paused);
        refreshPaused(true);
      }
    },

    stop(): void {
      timers.forEach(clearTimeout);
      timers.clear();
    },
  };
}
