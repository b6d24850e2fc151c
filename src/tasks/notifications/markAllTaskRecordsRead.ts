import type { ReadMark } from '../data/markTaskRecordRead';
import type { TaskRecordPage } from '../data/scheduledTaskApi';

interface Service {
  fetchPage: (query: { businessCode: string; pageNo: number; pageSize: number }) => Promise<TaskRecordPage>;
  markRead: (mark: ReadMark) => Promise<void>;
  businessCode: string;
  pageSize: number;
}

/** Marks nothing before every page has been read; what was marked before a failure stays so. */
export async function markAllTaskRecordsRead({
  fetchPage,
  markRead,
  businessCode,
  pageSize,
}: Service): Promise<void> {
  const marks = new Map<string, ReadMark>();
  const seenPages = new Set<string>();
  for (let pageNo = 1, isFull = true; isFull; pageNo += 1) {
    const { records } = await fetchPage({ businessCode, pageNo, pageSize });
    const signature = JSON.stringify(records.map(({ source, contextId, id }) => [source, contextId, id]));
    // A service that ignores the page number would be asked for ever.
    if (records.length && seenPages.has(signature)) throw new Error('Repeated task record page');
    seenPages.add(signature);
    for (const { source, contextId, readFlag } of records) {
      if (Number(readFlag ?? 1) !== 0) continue;
      if (!contextId || !source) throw new Error('Missing task record identity');
      marks.set(`${source}:${contextId}`, { source, contextId, businessCode });
    }
    isFull = records.length >= pageSize;
  }
  for (const mark of marks.values()) await markRead(mark);
}
