import { errorText } from '../errorText';
import { LOG_LEVELS, type LogLevel, type LogRecord, type LogTransport } from './LogRecord';
import { isRecord } from './logSettings';

/** `data` may be a function that makes it, which is only called when the record is written. */
type LogMethod = (message: string, data?: unknown) => LogRecord | undefined;

export interface Logger extends Record<LogLevel, LogMethod> {
  /** The latest records, oldest first. */
  getRecords(): LogRecord[];
}

const BUFFER_SIZE = 1000;
const REPEAT_WINDOW_MS = 1000;

/** Keeps every record that `threshold` lets through, and hands it to the transports unless it is a repeat. */
export function createLogger(
  scope: string,
  threshold: LogLevel,
  transports: LogTransport[],
  onFailure: (error: unknown) => void = () => {},
): Logger {
  const buffer = ringBuffer<LogRecord>(BUFFER_SIZE);
  const isRepeat = repeatFilter();

  const methodOf = (level: LogLevel): LogMethod => {
    const isOn = LOG_LEVELS.indexOf(level) <= LOG_LEVELS.indexOf(threshold);
    return (message, data) => {
      if (!isOn) return undefined;
      const record: LogRecord = { time: Date.now(), scope, level, message };
      const value = typeof data === 'function' ? produce(data as () => unknown) : data;
      if (value !== undefined) record.data = value;
      buffer.push(record);
      if (!isRepeat(record)) hand(record, transports, onFailure);
      return record;
    };
  };

  return {
    error: methodOf('error'),
    warn: methodOf('warn'),
    info: methodOf('info'),
    debug: methodOf('debug'),
    trace: methodOf('trace'),
    getRecords: buffer.getAll,
  };
}

function produce(data: () => unknown): unknown {
  try {
    return data();
  } catch (error) {
    return { lazyDataError: errorText(error) };
  }
}

/** Nobody waits for a transport, and none may fail its caller or the transports behind it. */
function hand(record: LogRecord, transports: LogTransport[], onFailure: (error: unknown) => void): void {
  for (const transport of transports) {
    void (async () => transport.send(record))().catch(onFailure);
  }
}

/** Forgets the oldest item when it is full. */
function ringBuffer<Item>(size: number) {
  const items: Item[] = [];
  let oldest = 0;
  return {
    push(item: Item): void {
      if (items.length < size) {
        items.push(item);
      } else {
        items[oldest] = item;
        oldest = (oldest + 1) % size;
      }
    },
    getAll: () => [...items.slice(oldest), ...items.slice(0, oldest)],
  };
}

const IDENTIFYING_MEMBERS = [
  'eventType',
  'serviceName',
  'resName',
  'requestId',
  'drumoRequestId',
  'upstreamRequestId',
  'subId',
  'sequenceId',
];

function repeatKey({ scope, level, message, data }: LogRecord): string {
  const members = isRecord(data) ? data : {};
  const detail = members.errorMessage ?? members.message;
  const parts = [scope, level, message, detail, ...IDENTIFYING_MEMBERS.map((name) => members[name])];
  return parts.map((part) => String(part ?? '')).join('\u0001');
}

/** A steady stream of one event goes out once per window: a repeat doesn't prolong the silence. */
function repeatFilter() {
  const sentAt = new Map<string, number>();
  return (record: LogRecord): boolean => {
    const key = repeatKey(record);
    const age = record.time - (sentAt.get(key) ?? -Infinity);
    if (age >= 0 && age < REPEAT_WINDOW_MS) return true;
    // Deleted first, so that the map stays in order of time and the outdated keys stand in front.
    sentAt.delete(key);
    for (const [old, time] of sentAt) {
      if (record.time - time < REPEAT_WINDOW_MS) break;
      sentAt.delete(old);
    }
    sentAt.set(key, record.time);
    return false;
  };
}
