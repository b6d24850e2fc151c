import { clampLogInt, isRecord, logUrlParameter } from './logSettings';

/** How much of the records goes out at once, waits for a retry, and is cut from a single record. */
export interface UploadLimits {
  maxBatchRecords: number;
  maxBatchBytes: number;
  maxRecordBytes: number;
  maxRetryRecords: number;
  maxRetryBytes: number;
  /** How long records that aren't urgent may wait for company; 0 waits for a full batch. */
  flushIntervalMs: number;
  maxStringBytes: number;
  maxArrayItems: number;
  maxObjectDepth: number;
}

export const DEFAULT_UPLOAD_LIMITS: UploadLimits = {
  maxBatchRecords: 20,
  maxBatchBytes: 65_536,
  maxRecordBytes: 16_384,
  maxRetryRecords: 100,
  maxRetryBytes: 262_144,
  flushIntervalMs: 1000,
  maxStringBytes: 4096,
  maxArrayItems: 50,
  maxObjectDepth: 4,
};

/** The parameter of the worker's address that sets the limit, and the range it is held to. */
const RANGES: Record<keyof UploadLimits, [parameter: string, min: number, max: number]> = {
  maxBatchRecords: ['wdcLogBatchRecords', 1, 1000],
  maxBatchBytes: ['wdcLogBatchBytes', 1024, 262_144],
  maxRecordBytes: ['wdcLogRecordBytes', 1024, 65_536],
  maxRetryRecords: ['wdcLogRetryRecords', 0, 10_000],
  maxRetryBytes: ['wdcLogRetryBytes', 0, 1_048_576],
  flushIntervalMs: ['wdcLogFlushMs', 0, 60_000],
  maxStringBytes: ['wdcLogStringBytes', 128, 16_384],
  maxArrayItems: ['wdcLogArrayItems', 1, 200],
  maxObjectDepth: ['wdcLogObjectDepth', 1, 6],
};

export const UPLOAD_LIMIT_NAMES = Object.keys(RANGES) as (keyof UploadLimits)[];

/** A limit that the page has set counts even when it is unreadable: then the default holds. */
export function resolveUploadLimits(): UploadLimits {
  const config = globalThis.__WEB_DATA_CLIENT_LOG_TRANSPORT_CONFIG__;
  const limits = { ...DEFAULT_UPLOAD_LIMITS };
  for (const name of UPLOAD_LIMIT_NAMES) {
    const [parameter, min, max] = RANGES[name];
    const value = isRecord(config) && name in config ? config[name] : logUrlParameter(parameter);
    limits[name] = clampLogInt(value, limits[name], min, max);
  }
  return limits;
}

/** Size of the pieces into which a long diagnostic text is cut, so that no upload cuts it further. */
export function diagnosticTextChunkBytes(): number {
  const { maxStringBytes, maxRecordBytes } = resolveUploadLimits();
  return Math.max(256, Math.min(maxStringBytes - 256, maxRecordBytes - 2048));
}
