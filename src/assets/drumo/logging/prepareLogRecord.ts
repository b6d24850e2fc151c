/*
 * Turns a log record into a new object of bounded size for the upload. `prepareLogRecord` cuts the
 * texts and hands the data to `sanitizeLogValue`, which walks down through lists and members and
 * passes back a `cut` flag beside each value. Only then does the caller's `measure` decide whether
 * the data must give way to a placeholder. The record that comes in is left as it was, and what
 * was lost shows in a `__transport` note.
 */
import type { LogRecord } from './LogRecord';
import { withoutQuery } from './logFields';
import type { UploadLimits } from './uploadLimits';

type CutLimits = Pick<UploadLimits, 'maxStringBytes' | 'maxArrayItems' | 'maxObjectDepth'>;

/** A value fit for JSON, and whether anything of it was lost. */
interface Sanitized {
  value: unknown;
  cut: boolean;
}

const encoder = new TextEncoder();

export const utf8Length = (text: string) => encoder.encode(text).length;

/** Bounds a record for the upload; `measure` gives the bytes of a request that holds it alone. */
export function prepareLogRecord(
  record: LogRecord,
  limits: CutLimits & Pick<UploadLimits, 'maxRecordBytes'>,
  measure: (prepared: object) => number,
): object {
  const { maxStringBytes, maxRecordBytes } = limits;
  const data = sanitizeLogValue(record.data, limits);
  const prepared: Record<string, unknown> = {
    time: record.time,
    scope: truncateUtf8(record.scope, maxStringBytes),
    level: record.level,
    message: truncateUtf8(record.message, maxStringBytes),
    data: data.value,
  };
  // Measured after the texts and the data were cut, so a record that was large only in its raw
  // form can still keep its data.
  let sentBytes = measure(prepared);
  const isTooLarge = sentBytes > maxRecordBytes;
  if (isTooLarge) {
    prepared.data = {
      __truncated: true,
      reason: 'record_bytes_limit',
      originalDataType: dataType(record.data),
    };
    // Measured again, so that `sentBytes` tells the size with the placeholder. The `__transport`
    // note is added later and isn't counted in it.
    sentBytes = measure(prepared);
  }
  // `truncateUtf8` gives back the very same text when it fits, so a difference means that it was
  // cut.
  const isTextCut = prepared.scope !== record.scope || prepared.message !== record.message;
  if (isTextCut || data.cut || isTooLarge)
    prepared.__transport = { truncated: true, sentBytes, maxRecordBytes };
  return prepared;
}

function dataType(data: unknown): string {
  if (data === null) return 'null';
  return Array.isArray(data) ? 'array' : typeof data;
}

/** At most `max` bytes of UTF-8, ending in "..." when cut; no character is cut in half. */
function truncateUtf8(text: string, max: number): string {
  // A UTF-16 unit takes at most 3 bytes, so that short texts need no measuring.
  if (text.length * 3 <= max || utf8Length(text) <= max) return text;
  // There is no room for text beside the dots: a `max` of 2 gives "..", and zero or less gives an
  // empty text.
  if (max <= 3) return '.'.repeat(Math.max(0, max));
  // The three dots are paid for first. With a `max` of 8, "abcdefghij" gets as far as 3 + 5 = 8
  // bytes, the "f" would make 9, and the result is "abcde...".
  let bytes = 3;
  let end = 0;
  // Goes by code points, so a surrogate pair is measured as one character of 4 bytes, while `end`
  // moves on by its 2 units.
  for (const character of text) {
    bytes += utf8Length(character);
    if (bytes > max) break;
    end += character.length;
  }
  return `${text.slice(0, end)}...`;
}

/** `path` holds the objects above the value: one that is met again there would never end. */
export function sanitizeLogValue(value: unknown, limits: CutLimits, path: object[] = []): Sanitized {
  switch (typeof value) {
    case 'string':
      return sanitizeText(value, limits);
    case 'bigint':
    case 'symbol':
    case 'function':
      // Counted as cut because the type is lost. `JSON.stringify` would throw on a bigint and
      // leave out the other two.
      return { value: String(value), cut: true };
    case 'object':
      return value === null ? { value, cut: false } : sanitizeObject(value, limits, path);
    default:
      return { value, cut: false };
  }
}

function sanitizeText(text: string, { maxStringBytes }: CutLimits): Sanitized {
  const value = truncateUtf8(text, maxStringBytes);
  return { value, cut: value !== text };
}

const truncated = (details: object): Sanitized => ({ value: { __truncated: true, ...details }, cut: true });

function sanitizeObject(value: object, limits: CutLimits, path: object[]): Sanitized {
  // These kinds come before the checks of the path, so they are described even at the depth limit.
  // `Object.entries` would find neither the message of an error nor the time of a date.
  if (value instanceof ArrayBuffer) return truncated({ type: 'ArrayBuffer', byteLength: value.byteLength });
  if (value instanceof Error) return sanitizeError(value, limits);
  if (value instanceof Date) return { value: value.toISOString(), cut: false };
  if (ArrayBuffer.isView(value)) {
    return truncated({ type: value.constructor.name, byteLength: value.byteLength });
  }
  // Only the objects above count. One that is met twice side by side is written out both times.
  if (path.includes(value)) return truncated({ reason: 'circular_reference' });
  // With a limit of 2, the outermost object (path length 0) and its children (1) are opened, and
  // objects below those become a marker.
  if (path.length >= limits.maxObjectDepth) return truncated({ reason: 'object_depth_limit' });
  // A copy, not a push: siblings would otherwise find each other in the path and pass for
  // circular.
  const inner = [...path, value];
  return Array.isArray(value) ? sanitizeList(value, limits, inner) : sanitizeMembers(value, limits, inner);
}

function sanitizeError({ name, message, stack }: Error, limits: CutLimits): Sanitized {
  const cutMessage = sanitizeText(message, limits);
  const cutStack = stack === undefined ? undefined : sanitizeText(withoutQuery(stack), limits);
  return {
    value: { name, message: cutMessage.value, stack: cutStack?.value },
    cut: cutMessage.cut || cutStack?.cut === true,
  };
}

function sanitizeList(list: unknown[], limits: CutLimits, path: object[]): Sanitized {
  const results = list.slice(0, limits.maxArrayItems).map((item) => sanitizeLogValue(item, limits, path));
  const items = results.map((result) => result.value);
  const isTooLong = list.length > limits.maxArrayItems;
  // With no limit on items, a list stays a plain list even if items in it were changed. With a
  // limit, a single cut item is enough to wrap the list.
  const isWhole = limits.maxArrayItems === Infinity || !results.some((result) => result.cut);
  if (!isTooLong && isWhole) return { value: items, cut: false };
  const reason = isTooLong ? 'array_items_limit' : 'array_item_limit';
  // Five items under a limit of 3 give `totalItems` 5 and the first three in `items`.
  return truncated({ reason, totalItems: list.length, items });
}

function sanitizeMembers(value: object, limits: CutLimits, path: object[]): Sanitized {
  let cut = false;
  const members = Object.entries(value).map(([name, member]) => {
    const cutName = truncateUtf8(name, limits.maxStringBytes);
    const result = sanitizeLogValue(member, limits, path);
    cut ||= result.cut || cutName !== name;
    return [cutName, result.value];
  });
  return { value: Object.fromEntries(members), cut };
}
