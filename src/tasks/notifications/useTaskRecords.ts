import { useState } from 'react';
import { type Pages, usePages } from '~/ui/load/usePages';
import { listTaskRecords } from '../data/scheduledTaskApi';
import type { TaskRecord } from '../data/scheduledTaskRecords';

interface RecordsOptions {
  /** A task or alert; without it the results of all. */
  source?: number | string;
  pageSize: number;
}

/** What tasks and alerts have found out, page by page, the latest first. */
export function useTaskRecords({ source, pageSize }: RecordsOptions): Pages<TaskRecord> & { total?: number } {
  const [total, setTotal] = useState<number>();
  const pages = usePages({
    key: `task records ${source ?? ''}`,
    load: async (pageNo: number = 1, signal) => {
      const page = await listTaskRecords({ source, pageNo, pageSize });
      if (!signal.aborted) setTotal(page.total);
      return { items: page.records, next: page.hasNextPage ? pageNo + 1 : undefined };
    },
    idOf: recordKey,
  });
  return { ...pages, total };
}

export const recordKey = ({ id, contextId }: TaskRecord): number | string | undefined => id ?? contextId;
