/** Draws numbers from 0 up to 1 that look random and come in the same order for the same name. */
export function dice(name: string): () => number {
  let state = 0x811c9dc5;
  for (let index = 0; index < name.length; index++) {
    state = Math.imul(state ^ name.charCodeAt(index), 0x01000193);
  }
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** One such number. */
export const chance = (name: string): number => dice(name)();

/** Around 0 and rarely beyond 2 either way. */
export const swing = (draw: () => number): number => 1.7 * (draw() + draw() + draw() - 1.5);
