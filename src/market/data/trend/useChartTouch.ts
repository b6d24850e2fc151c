import { useEffect, useLayoutEffect, useRef, useState, type MouseEvent } from 'react';
import { WIDTH } from './chartPlot';

interface Point {
  x: number;
  y: number;
}

interface Zoom {
  count: number;
  zoomTo: (count: number) => void;
}

const LONG_PRESS_MS = 300;
/** A finger that goes further before the long press is scrolling. */
const SLIP = 10;

const spreadOf = ({ touches: [one, other] }: TouchEvent): number =>
  Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);

/** A long press reads the chart, a pressed mouse at once; two fingers change how many bars there are, where `zoom` is given. */
export function useChartTouch(zoom: Zoom | null) {
  const ref = useRef<SVGSVGElement>(null);
  const [point, setPoint] = useState<Point | null>(null);
  const latest = useRef(zoom);
  const hasRead = useRef(false);
  useLayoutEffect(() => {
    latest.current = zoom;
  });

  useEffect(() => {
    const view = ref.current;
    if (!view) return undefined;
    let press: { timer: number; start: Point; isActive: boolean } | null = null;
    let pinch: { spread: number; count: number } | null = null;

    const placeOf = ({ clientX, clientY }: { clientX: number; clientY: number }): Point => {
      const { left, top, width, height } = view.getBoundingClientRect();
      return {
        x: ((clientX - left) * WIDTH) / (width || 1),
        y: ((clientY - top) * WIDTH) / (height || 1),
      };
    };
    const release = () => {
      clearTimeout(press?.timer);
      press = null;
      setPoint(null);
    };
    const begin = (event: TouchEvent) => {
      if (event.touches.length > 1) {
        release();
        const spread = spreadOf(event);
        if (latest.current && spread > 0) pinch = { spread, count: latest.current.count };
        return;
      }
      if (pinch) return;
      hasRead.current = false;
      const start = placeOf(event.touches[0]);
      const read = () => {
        if (press) press.isActive = true;
        hasRead.current = true;
        setPoint(start);
      };
      press = { timer: window.setTimeout(read, LONG_PRESS_MS), start, isActive: false };
    };
    const move = (event: TouchEvent) => {
      if (event.touches.length > 1) {
        const spread = spreadOf(event);
        if (pinch && spread > 0) latest.current?.zoomTo((pinch.count * pinch.spread) / spread);
        return;
      }
      if (pinch || !press) return;
      const place = placeOf(event.touches[0]);
      if (press.isActive) {
        // The page stands still under the finger that reads.
        event.preventDefault();
        setPoint(place);
      } else if (Math.hypot(place.x - press.start.x, place.y - press.start.y) > SLIP) release();
    };
    const end = ({ touches }: TouchEvent) => {
      if (touches.length === 0) pinch = null;
      release();
    };
    let pressedAt = 0;
    const followMouse = (event: PointerEvent) => {
      if (event.pointerType !== 'mouse') return;
      if (event.type === 'pointerdown') pressedAt = event.clientX;
      const isReading = event.buttons === 1 && event.type !== 'pointerleave';
      // Without a way it is only a click.
      if (isReading) hasRead.current = Math.abs(event.clientX - pressedAt) > SLIP;
      setPoint(isReading ? placeOf(event) : null);
    };
    const mouseEvents = ['pointerdown', 'pointermove', 'pointerup', 'pointerleave'] as const;
    for (const name of mouseEvents) view.addEventListener(name, followMouse);
    // React's own listeners are passive and couldn't hold the page.
    view.addEventListener('touchstart', begin, { passive: true });
    view.addEventListener('touchmove', move, { passive: false });
    view.addEventListener('touchend', end);
    view.addEventListener('touchcancel', end);
    return () => {
      clearTimeout(press?.timer);
      for (const name of mouseEvents) view.removeEventListener(name, followMouse);
      view.removeEventListener('touchstart', begin);
      view.removeEventListener('touchmove', move);
      view.removeEventListener('touchend', end);
      view.removeEventListener('touchcancel', end);
    };
  }, []);

  /** The tap at the end of a long press isn't meant for what the chart lies in. */
  const swallowClick = (event: MouseEvent) => {
    if (hasRead.current) event.stopPropagation();
    hasRead.current = false;
  };
  return { ref, point, swallowClick };
}
