/*
 * Turns one batch of log records into rows for the store. Each record is copied, its data made fit
 * for JSON and its size measured, while the trace ids are lifted out of the data to become members
 * of the row.
 */
import type { LogRecord } from '../LogRecord';
import { isRecord } from '../logSettings';
import { sanitizeLogValue, utf8Length } from '../prepareLogRecord';
import type { LogOwnership } from '../sharedLogRelays';
import type { LogRow, TraceIds } from './LogDatabase';

export interface LogPayload {
  schemaVersion: 1;
  app: string;
  runtime: string;
  ownership: LogOwnership;
  records: LogRecord[];
}

const UNLIMITED = { maxStringBytes: Infinity, maxArrayItems: Infinity, maxObjectDepth: Infinity };

/**
 * These count only as strings that aren't empty; the ids below may also be numbers, so a `subId`
 * of 0 is kept.
 */
const TEXT_IDS = ['requestId', 'drumoRequestId', 'hqformatRequestId', 'upstreamRequestId', 'sqlHash'];
const IDS = ['subId', 'sequenceId'];

/** The parts of a key, of which none can be taken for two. */
export const joinKey = (parts: (string | number)[]): string => parts.map(encodeURIComponent).join(':');

/** The rows of a batch, still without their numbers. */
export function logRows(
  logRunId: string,
  { app, runtime, ownership, records }: LogPayload,
  batchId: string,
): Omit<LogRow, 'seq'>[] {
  // The position tells records of one batch apart, and the same batch given twice yields the same
  // keys. Colons inside a part are escaped: 'a:b' and 'c' give `a%3Ab:c`, 'a' and 'b:c' give
  // `a:b%3Ac`.
  return records.map((given, position) => {
    const { level, scope, message } = given;
    // A shallow copy, so that replacing `data` leaves the caller's record as it was.
    const record = { ...given };
    // Whole, but with nothing in it that JSON doesn't know.
    if (given.data !== undefined) record.data = sanitizeLogValue(given.data, UNLIMITED).value;
    return {
      recordKey: joinKey([logRunId, ownership, app, runtime, batchId, position]),
      logRunId,
      time: Number.isFinite(given.time) ? given.time : Date.now(),
      level,
      app,
      runtime,
      ownership,
      scope: String(scope ?? ''),
      message: String(message ?? ''),
      approxBytes: utf8Length(JSON.stringify(record)),
      record,
      ...traceIds(given.data),
    };
  });
}

function traceIds(data: unknown): TraceIds {
  if (!isRecord(data)) return {};
  return Object.fromEntries(
    [
      ...TEXT_IDS.filter((name) => data[name] && typeof data[name] === 'string'),
      ...IDS.filter((name) => typeof data[name] === 'string' || typeof data[name] === 'number'),
    ].map((name) => [name, data[name]]),
  );
}
