/*
 * Turns log rows into files held in memory: chunks with one JSON record per line, and a manifest
 * about them. The rows are cut first, because the manifest lists the name, record count and size
 * of each finished chunk. Row order passes through unchanged, so the caller must hand the rows
 * over sorted by time, or the manifest's time range is wrong.
 */
import { utf8Length } from '../prepareLogRecord';
import type { LogRow } from './LogDatabase';
import { normalSelector, type LogSelector } from './queryLogRows';

interface ExportFile {
  fileName: string;
  content: string;
  mediaType: string;
  bytes: number;
}

interface ExportChunk extends ExportFile {
  recordCount: number;
}

export interface LogExport {
  manifest: object;
  chunks: ExportChunk[];
  /** The manifest, then the chunks. */
  files: ExportFile[];
}

const CHUNK_BYTES = 16_777_216;
/**
 * Each key is a list name of the selector, each value the row member it filters on. The manifest
 * counts rows per value under the key, such as `logLevels: { error: 2, info: 5 }`.
 */
const INDEXES = {
  logApps: 'app',
  logRuntimes: 'runtime',
  logOwnerships: 'ownership',
  logLevels: 'level',
} as const;

/** Files with a record per line, and one that says what is in them. */
export function exportLogRows(
  rows: LogRow[],
  { logChunkBytes = 0, ...selector }: LogSelector & { logChunkBytes?: number },
): LogExport {
  // A limit of 1000.9 becomes 1000; 0.5, a negative number or NaN falls back to the default.
  const mostBytes = Math.floor(logChunkBytes) > 0 ? Math.floor(logChunkBytes) : CHUNK_BYTES;
  const createdAt = Date.now();
  const chunks = cutIntoChunks(rows, mostBytes);
  const manifest = {
    schemaVersion: 1,
    format: 'webdataclient-browser-log-export',
    exportId: `browser-log-export-${createdAt}-${Math.random().toString(36).slice(2, 8)}`,
    createdAt,
    logRunIds: Array.from(new Set(rows.map(({ logRunId }) => logRunId))),
    recordCount: rows.length,
    logChunkBytes: mostBytes,
    selector: normalSelector(selector),
    indexes: Object.fromEntries(
      Object.entries(INDEXES).map(([name, member]) => [name, countBy(rows, member)]),
    ),
    chunks: chunks.map(({ fileName, recordCount, bytes }) => ({ fileName, recordCount, bytes })),
    // Rows come in order of time.
    ...(rows.length > 0 && { timeRange: { from: rows[0].time, to: rows[rows.length - 1].time } }),
  };
  const content = `${JSON.stringify(manifest)}\n`;
  const head = {
    fileName: 'manifest.json',
    content,
    mediaType: 'application/json',
    bytes: utf8Length(content),
  };
  return { manifest, chunks, files: [head, ...chunks] };
}

function cutIntoChunks(rows: LogRow[], mostBytes: number): ExportChunk[] {
  const chunks: { lines: string[]; bytes: number }[] = [];
  for (const row of rows) {
    // JSON escapes line breaks inside strings, so a record stays on one line. Ids that a row lacks
    // are undefined and drop out.
    const line = `${JSON.stringify(exportRecord(row))}\n`;
    const bytes = utf8Length(line);
    const last = chunks[chunks.length - 1];
    // Only the last chunk is tried, which keeps the order. With a limit of 100, lines of 60, 30,
    // 20 and 150 bytes give chunks of 90, 20 and 150: a line over the limit gets a chunk to
    // itself.
    if (last && last.bytes + bytes <= mostBytes) {
      last.lines.push(line);
      last.bytes += bytes;
    } else chunks.push({ lines: [line], bytes });
  }
  return chunks.map(({ lines, bytes }, index) => ({
    fileName: `records/records-${String(index + 1).padStart(6, '0')}.jsonl`,
    content: lines.join(''),
    mediaType: 'application/x-ndjson',
    bytes,
    recordCount: lines.length,
  }));
}

/** In this order, which whoever reads the files sees. */
const exportRecord = (row: LogRow) => ({
  schemaVersion: 1,
  logRunId: row.logRunId,
  seq: row.seq,
  time: row.time,
  level: row.level,
  app: row.app,
  runtime: row.runtime,
  ownership: row.ownership,
  scope: row.scope,
  message: row.message,
  requestId: row.requestId,
  drumoRequestId: row.drumoRequestId,
  hqformatRequestId: row.hqformatRequestId,
  upstreamRequestId: row.upstreamRequestId,
  subId: row.subId,
  sequenceId: row.sequenceId,
  sqlHash: row.sqlHash,
  data: row.record.data,
});

function countBy(rows: LogRow[], member: keyof LogRow): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const row of rows) {
    // An empty string counts as 'unknown' too, not just a missing member.
    const value = String(row[member] || 'unknown');
    counts[value] = (counts[value] ?? 0) + 1;
  }
  return counts;
}
