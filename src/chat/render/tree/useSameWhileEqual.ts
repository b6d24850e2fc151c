import { useState } from 'react';

const isEqual = (one: object, other: object) => {
  const [left, right] = [Object.entries(one), Object.entries(other)];
  return (
    left.length === right.length &&
    left.every(([name, value]) => value === (other as Record<string, unknown>)[name])
  );
};

/** Keeps the first of several records that hold the same. */
export function useSameWhileEqual<Value extends object>(value: Value): Value {
  const [known, setKnown] = useState(value);
  if (known === value || isEqual(known, value)) return known;
  setKnown(value);
  return value;
}
