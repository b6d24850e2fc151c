const POWERS = Float64Array.from({ length: 16 }, (_, power) => 10 ** power);
const ZERO = 48;
const MINUS = 45;
const POINT = 46;
/** From here on a number is written in two parts. */
const HALF = 100_000_000;
const SAFE = 2 ** 53;
/** 1 in prices that travel as integers. */
const PRICE_DECIMALS = 8;

// Numbers go from the record to the output without ever being a text: thousands of them change twice a second.
// Each function writes the one that stands here and returns the position behind it. Handed over as an argument, each
// would be an object of its own.
export const number = new Float64Array(1);

/** Writes what `toFixed` gives, but never a minus before zero. */
export function writeFixed(bytes: Uint8Array, at: number, decimals: number): number {
  const value = number[0];
  const scaled = Math.abs(value) * POWERS[decimals];
  const whole = Math.floor(scaled);
  const rest = scaled - whole;
  // Near a half the multiplication may have lost the bit that decides.
  const isClear = scaled < SAFE / 4 && Math.abs(rest - 0.5) > 1e-9 + scaled * 2.3e-16;
  if (!isClear) return writeAscii(bytes, at, value.toFixed(decimals));
  return writeDigits(bytes, at, value < 0, rest < 0.5 ? whole : whole + 1, decimals);
}

/** The same for a price that is counted in hundred-millionths, whose decimal digits are exact. */
export function writePrice(bytes: Uint8Array, at: number, decimals: number): number {
  const units = number[0];
  const size = Math.abs(units);
  if (decimals > PRICE_DECIMALS || size > SAFE / 4) {
    number[0] = units / HALF;
    return writeFixed(bytes, at, decimals);
  }
  const step = POWERS[PRICE_DECIMALS - decimals];
  return writeDigits(bytes, at, units < 0, Math.floor((size + step / 2) / step), decimals);
}

export function writeAscii(bytes: Uint8Array, at: number, text: string): number {
  for (let index = 0; index < text.length; index += 1) bytes[at + index] = text.charCodeAt(index);
  return at + text.length;
}

/** `digits` is the number without its point, which stands before the last `decimals` of them. */
function writeDigits(
  bytes: Uint8Array,
  at: number,
  isNegative: boolean,
  digits: number,
  decimals: number,
): number {
  let start = at;
  if (isNegative && digits > 0) {
    bytes[start] = MINUS;
    start += 1;
  }
  const whole = Math.floor(digits / POWERS[decimals]);
  let end = writeWhole(bytes, start, whole);
  if (decimals === 0) return end;
  bytes[end] = POINT;
  end += 1 + decimals;
  writePadded(bytes, end, digits - whole * POWERS[decimals], decimals);
  return end;
}

function writeWhole(bytes: Uint8Array, at: number, value: number): number {
  if (value >= HALF) {
    const end = writeWhole(bytes, at, Math.floor(value / HALF)) + 8;
    writePadded(bytes, end, value % HALF, 8);
    return end;
  }
  let count = 1;
  while (value >= POWERS[count]) count += 1;
  writePadded(bytes, at + count, value, count);
  return at + count;
}

/** The last `count` digits of a number below 2^31, which ends at `end`. */
function writePadded(bytes: Uint8Array, end: number, value: number, count: number): void {
  // A whole number to the processor too, which divides those far quicker.
  let left = value | 0;
  for (let place = end - 1; place >= end - count; place -= 1) {
    const next = (left / 10) | 0;
    bytes[place] = ZERO + left - next * 10;
    left = next;
  }
}
