import { useCallback, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useAccountScope } from '~/app/net/useAccountScope';

/** What pages were like when their reader left them, by his visit and their place in the history. */
const left = new Map<string, unknown>();
const MOST = 500;

function keep(id: string, value: unknown): void {
  left.delete(id);
  left.set(id, value);
  if (left.size > MOST) left.delete(left.keys().next().value!);
}

/**
 * As `useState`, but whoever comes back to the page finds what he left; a new visit begins anew, and so does another
 * user. `name` tells the states of a page apart. The value is a plain one, or always the same object.
 */
export function useReturnState<T>(name: string, initial: T): [T, (next: T) => void] {
  const { key } = useLocation();
  // Phones that name nobody have one identity for all.
  const { epoch } = useAccountScope().scope;
  const id = `${epoch} ${key} ${name}`;
  const [held, setHeld] = useState({ epoch, value: left.has(id) ? (left.get(id) as T) : initial });
  const value = held.epoch === epoch ? held.value : initial;
  useEffect(() => keep(id, value), [id, value]);
  const change = useCallback((next: T) => setHeld({ epoch, value: next }), [epoch]);
  return [value, change];
}

/** Longest time in which a list comes back to where it was. */
const LATEST_MS = 5000;
const STEP_MS = 50;

/**
 * For an element that scrolls: whoever comes back to the page finds it where he left it, as soon as it is long enough
 * again. A touch meanwhile ends that.
 */
export function useScrollPlace(name: string): (element: HTMLElement | null) => (() => void) | undefined {
  const { key } = useLocation();
  const id = `${key} scroll ${name}`;
  return useCallback(
    (element) => {
      if (!element) return undefined;
      const wanted = left.get(id) as [top: number, left: number] | undefined;
      const until = Date.now() + LATEST_MS;
      const note = () => {
        if (!timer) keep(id, [element.scrollTop, element.scrollLeft]);
      };
      const end = () => {
        clearInterval(timer);
        timer = undefined;
      };
      const step = () => {
        const [top, side] = wanted ?? [0, 0];
        element.scrollTop = top;
        element.scrollLeft = side;
        if (Math.abs(element.scrollTop - top) < 1 || Date.now() > until) end();
      };
      let timer = wanted && setInterval(step, STEP_MS);
      element.addEventListener('scroll', note, { passive: true });
      element.addEventListener('pointerdown', end);
      return () => {
        end();
        element.removeEventListener('scroll', note);
        element.removeEventListener('pointerdown', end);
      };
    },
    [id],
  );
}
