/** Stands where no case is left: the compiler objects as soon as one is. */
export function assertNever(value: never): never {
  throw new Error(`Unexpected value: ${JSON.stringify(value)}`);
}
