import { useLoad } from '~/ui/load/useLoad';
import { getTaskRecordUnreadCounts } from '../data/getTaskRecordUnreadCounts';
import { useReturn } from './useReturn';

const RETURN_EVENTS = ['orvex:page-visible', 'focus', 'visibilitychange'];

/** How many results of a task or an alert nobody has read yet, by its id. */
export function useUnreadCounts(): (id: number | string) => number {
  const { data, status, retry } = useLoad(
    'unread counts',
    async () => new Map((await getTaskRecordUnreadCounts()).map(({ source, count }) => [source, count])),
  );
  useReturn(RETURN_EVENTS, () => {
    if (status !== 'loading') retry();
  });
  return (id) => data?.get(String(id)) ?? 0;
}
