const POWERS = Float64Array.from({ length: 16 }, (_, power) => 10 ** power);
const ZERO = 48;
const MINUS = 45;
const POINT = 46;
/** Digits are worked out eight at a time: processors divide whole numbers below 2^31 far quicker than others. */
const HALF = 100_000_000;
const HALF_DIGITS = 8;
/** Below this, a number and its half are exact. */
const SAFE = 2 ** 51;
/** 1 in prices that travel as integers. */
const PRICE_DECIMALS = 8;

// Numbers go from the record to the output without ever being a text: thousands of them change twice a second.
// Each function writes the one in `number`, a list of one, and returns the position behind it. Handed over as it is, each
// would be an object of its own.

/** Writes what `toFixed` gives, but never a minus before zero. */
export function writeFixed(bytes: Uint8Array, at: number, number: Float64Array, decimals: number): number {
  const value = number[0];
  const scaled = Math.abs(value) * POWERS[decimals];
  const whole = Math.floor(scaled);
  const rest = scaled - whole;
  // Near a half the multiplication may have lost the bit that decides.
  if (!(scaled < SAFE && Math.abs(rest - 0.5) > 1e-9 + scaled * 2.3e-16)) {
    const text = value.toFixed(decimals);
    return writeAscii(bytes, at, Number(text) === 0 ? text.replace('-', '') : text);
  }
  const digits = rest < 0.5 ? whole : whole + 1;
  const high = Math.floor(digits / HALF);
  return writeDigits(bytes, at, value < 0, high | 0, (digits - high * HALF) | 0, decimals);
}

/** The same for a price that is counted in hundred-millionths, whose decimal digits are exact. */
export function writePrice(bytes: Uint8Array, at: number, number: Float64Array, decimals: number): number {
  const units = number[0];
  const size = Math.abs(units);
  if (decimals > PRICE_DECIMALS || size > SAFE) {
    number[0] = units / HALF;
    return writeFixed(bytes, at, number, decimals);
  }
  const step = POWERS[PRICE_DECIMALS - decimals];
  const digits = Math.floor((size + step / 2) / step);
  const high = Math.floor(digits / HALF);
  return writeDigits(bytes, at, units < 0, high | 0, (digits - high * HALF) | 0, decimals);
}

export function writeAscii(bytes: Uint8Array, at: number, text: string): number {
  for (let index = 0; index < text.length; index += 1) bytes[at + index] = text.charCodeAt(index);
  return at + text.length;
}

/** `high` and `low` are the number without its point, which stands before the last `decimals` digits. */
function writeDigits(
  bytes: Uint8Array,
  at: number,
  isNegative: boolean,
  high: number,
  low: number,
  decimals: number,
): number {
  let start = at;
  if (isNegative && (high | low) !== 0) {
    bytes[start] = MINUS;
    start += 1;
  }
  const own = high > 0 ? HALF_DIGITS + countDigits(high) : countDigits(low);
  const count = Math.max(own, decimals + 1);
  const end = start + count + (decimals > 0 ? 1 : 0);
  let place = end;
  let left = low;
  for (let digit = 0; digit < count; digit += 1) {
    if (digit === HALF_DIGITS) left = high;
    if (digit === decimals && digit > 0) bytes[(place -= 1)] = POINT;
    const next = (left / 10) | 0;
    bytes[(place -= 1)] = ZERO + left - next * 10;
    left = next;
  }
  return end;
}

function countDigits(value: number): number {
  let count = 1;
  for (let limit = 10; value >= limit && count < 9; limit *= 10) count += 1;
  return count;
}
