type Members = Record<string, unknown>;

const isObject = (value: unknown): value is Members => typeof value === 'object' && value !== null;

/**
 * `next`, in which every part that equals its predecessor is that predecessor: whoever draws it sees by identity what
 * changed. Takes plain data and changes `next`.
 */
export function keepEqual<Value>(previous: unknown, next: Value): Value {
  if (previous === next || !isObject(previous) || !isObject(next)) return next;
  const names = Object.keys(next);
  let isSame =
    names.length === Object.keys(previous).length && Array.isArray(previous) === Array.isArray(next);
  for (const name of names) {
    const kept = keepEqual(previous[name], next[name]);
    (next as Members)[name] = kept;
    isSame &&= kept === previous[name];
  }
  return isSame ? (previous as Value) : next;
}
