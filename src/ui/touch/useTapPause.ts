import { useState } from 'react';

const DOUBLE_TAP_MS = 500;

/**
 * For what goes at a tap, such as a row or a step: the next one is under the second tap of a double one. `begin` when it
 * goes, and take no tap for the next one until the pause `isOver`.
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
