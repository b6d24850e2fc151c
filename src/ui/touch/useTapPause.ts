import { useState } from 'react';

const DOUBLE_TAP_MS = 500;

/**
 * For rows that go at a tap: the next one has moved under the second tap of a double one. `begin` when a row goes, and
 * take no tap for the next one until the pause `isOver`.
 */
export function useTapPause(): { begin: () => void; isOver: () => boolean } {
  const [pause] = useState(() => {
    let until = 0;
    return {
      begin() {
        until = Date.now() + DOUBLE_TAP_MS;
      },
      isOver: () => Date.now() >= until,
    };
  });
  return pause;
}
