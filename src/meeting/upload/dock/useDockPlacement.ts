import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';

interface Place {
  x: number;
  y: number;
}

interface Drag {
  pointer: number;
  start: Place;
  from: Place;
  hasMoved: boolean;
}

const BOTTOM_GAP = 12;
/** A finger that presses never stands quite still. */
const SLIP_PX = 6;
const KEY_STEP = 24;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/** Parts of the dock that are pressed, never dragged, bear this attribute. */
export const NOT_DRAGGABLE = { 'data-dock-button': '' };
const isButton = (target: EventTarget) => target instanceof Element && !!target.closest('[data-dock-button]');

/** Where the dock may lie: within its container, as far as the keyboard leaves it free. */
function areaOf(container: Element, dock: Element) {
  const box = container.getBoundingClientRect();
  const view = window.visualViewport;
  const left = Math.max(0, (view?.offsetLeft ?? 0) - box.left);
  const top = Math.max(0, (view?.offsetTop ?? 0) - box.top);
  const right = view ? Math.min(box.width, view.offsetLeft + view.width - box.left) : box.width;
  const bottom = view ? Math.min(box.height, view.offsetTop + view.height - box.top) : box.height;
  const { width, height } = dock.getBoundingClientRect();
  return {
    left,
    top,
    right: Math.max(left, right - width),
    bottom: Math.max(top, bottom - BOTTOM_GAP - height),
  };
}

/**
 * A small thing that floats over the page at its left or right edge. It can be dragged to the other one, or moved there
 * by the arrow keys. `shape` changes when its size does.
 */
export function useDockPlacement(isVisible: boolean, shape: unknown) {
  const container = useRef<HTMLDivElement>(null);
  const dock = useRef<HTMLDivElement>(null);
  const anchor = useRef({ side: 'right', y: 0 });
  const drag = useRef<Drag>(undefined);
  const swallowsClick = useRef(false);
  const placeNow = useRef<Place>({ x: 0, y: 0 });
  const [place, setPlace] = useState<Place>();
  const [isPressed, setIsPressed] = useState(false);
  const [isDragging, setIsDragging] = useState(false);

  const moveTo = useCallback((x: number, y: number) => {
    if (!container.current || !dock.current) return;
    const area = areaOf(container.current, dock.current);
    const next = { x: clamp(x, area.left, area.right), y: clamp(y, area.top, area.bottom) };
    if (next.x === placeNow.current.x && next.y === placeNow.current.y) return setPlace((old) => old ?? next);
    placeNow.current = next;
    setPlace(next);
  }, []);
  const snap = useCallback(() => {
    const { side, y } = anchor.current;
    moveTo(side === 'left' ? 0 : Number.POSITIVE_INFINITY, y);
  }, [moveTo]);

  useLayoutEffect(() => {
    if (isVisible) snap();
  }, [isVisible, shape, snap]);

  const endDrag = useCallback(
    (isCancelled: boolean) => {
      const ended = drag.current;
      if (!ended) return;
      drag.current = undefined;
      setIsPressed(false);
      setIsDragging(false);
      swallowsClick.current = ended.hasMoved || isCancelled;
      if (ended.hasMoved && container.current && dock.current) {
        const { left, right } = areaOf(container.current, dock.current);
        const { x, y } = placeNow.current;
        anchor.current = { side: x <= (left + right) / 2 ? 'left' : 'right', y };
      }
      snap();
    },
    [snap],
  );

  useEffect(() => {
    if (!isVisible || !container.current || !dock.current) return undefined;
    const follow = () => !drag.current && snap();
    const sizes = new ResizeObserver(follow);
    sizes.observe(container.current);
    sizes.observe(dock.current);
    const cancel = () => endDrag(true);
    const view = window.visualViewport;
    window.addEventListener('resize', follow);
    window.addEventListener('blur', cancel);
    view?.addEventListener('resize', follow);
    view?.addEventListener('scroll', follow);
    return () => {
      sizes.disconnect();
      window.removeEventListener('resize', follow);
      window.removeEventListener('blur', cancel);
      view?.removeEventListener('resize', follow);
      view?.removeEventListener('scroll', follow);
    };
  }, [isVisible, snap, endDrag]);

  // A quick finger has left the dock with its first move.
  useEffect(() => {
    if (!isPressed) return undefined;
    const move = ({ pointerId, clientX, clientY }: globalThis.PointerEvent) => {
      const moving = drag.current;
      if (moving?.pointer !== pointerId) return;
      const [dx, dy] = [clientX - moving.start.x, clientY - moving.start.y];
      if (!moving.hasMoved) {
        if (Math.hypot(dx, dy) <= SLIP_PX) return;
        moving.hasMoved = true;
        dock.current?.setPointerCapture(pointerId);
        setIsDragging(true);
      }
      moveTo(moving.from.x + dx, moving.from.y + dy);
    };
    const drop = () => endDrag(false);
    const cancel = () => endDrag(true);
    window.addEventListener('pointermove', move);
    window.addEventListener('pointerup', drop);
    window.addEventListener('pointercancel', cancel);
    return () => {
      window.removeEventListener('pointermove', move);
      window.removeEventListener('pointerup', drop);
      window.removeEventListener('pointercancel', cancel);
    };
  }, [isPressed, moveTo, endDrag]);

  const dockProps = {
    ref: dock,
    style: {
      transform: `translate(${place?.x ?? 0}px, ${place?.y ?? 0}px)`,
      visibility: place ? undefined : ('hidden' as const),
    },
    onPointerDown: ({ target, isPrimary, button, pointerId, clientX, clientY }: PointerEvent) => {
      swallowsClick.current = false;
      // A second finger means something else.
      if (!isPrimary) return endDrag(true);
      if (button !== 0 || isButton(target)) return;
      drag.current = {
        pointer: pointerId,
        start: { x: clientX, y: clientY },
        from: placeNow.current,
        hasMoved: false,
      };
      setIsPressed(true);
    },
    onClickCapture: (event: MouseEvent) => {
      // Clicks that a key has made have no detail.
      if (swallowsClick.current && event.detail > 0) {
        event.preventDefault();
        event.stopPropagation();
      }
      swallowsClick.current = false;
    },
    onKeyDown: (event: KeyboardEvent) => {
      if (isButton(event.target) || !event.key.startsWith('Arrow')) return;
      event.preventDefault();
      const { side, y } = anchor.current;
      const step = { ArrowUp: -KEY_STEP, ArrowDown: KEY_STEP }[event.key] ?? 0;
      const sides: Partial<Record<string, string>> = { ArrowLeft: 'left', ArrowRight: 'right' };
      anchor.current = { side: sides[event.key] ?? side, y: (step ? placeNow.current.y : y) + step };
      snap();
      anchor.current.y = placeNow.current.y;
    },
  };
  return { container, dockProps, isDragging };
}
