import { useState } from 'react';

const DOUBLE_TAP_MS = 500;

/**
 * For what comes to lie under the second tap of a double one: the next row or step when one goes, a layer that has just
 * opened. `begin` when that happens, and take no tap until the pause `isOver`.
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
