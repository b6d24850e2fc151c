/** A number from 0 up to 1 that looks random and is always the same for the same name. */
export function chance(name: string): number {
  let hash = 0x811c9dc5;
  for (let index = 0; index < name.length; index++)
    hash = Math.imul(hash ^ name.charCodeAt(index), 0x01000193);
  // Names that differ in their last letter only would lie close together.
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** The same with a mean of 0, rarely beyond 2 either way. */
export const swing = (name: string): number =>
  1.7 * (chance(`${name} a`) + chance(`${name} b`) + chance(`${name} c`) - 1.5);
