import { useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { getTaskRecordUnreadCounts } from '../data/getTaskRecordUnreadCounts';

/** How many results of a task or an alert nobody has read yet, by its id. */
export function useUnreadCounts(): (id: number | string) => number {
  const { data, status, retry } = useLoad(
    'unread counts',
    async () => new Map((await getTaskRecordUnreadCounts()).map(({ source, count }) => [source, count])),
  );
  useReturn(() => {
    if (status !== 'loading') retry();
  });
  return (id) => data?.get(String(id)) ?? 0;
}
