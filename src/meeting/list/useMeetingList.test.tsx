// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { normalizeMeetingListQuery } from '../data/cache/meetingCacheKeys';
import { meetingService } from '../data/meetingService.fixture';
import { type ShownMeetingList, useMeetingList } from './useMeetingList';

let service: ReturnType<typeof meetingService>;
let list: ShownMeetingList;
const query = normalizeMeetingListQuery({ scope: 'network' });
function List() {
  const now = useMeetingList(query, { isReady: true, isShown: true, changes: 0, reloads: 0 });
  useEffect(() => {
    list = now;
  });
  return null;
}

beforeEach(() => {
  initTranslations('zh-CN');
  service = meetingService({
    search: ({ pageNum }) => ({ code: 0, data: { list: [{ liveId: pageNum }], pageNum, totalPage: 9 } }),
  });
});
afterEach(() => service.close());

it('has loaded more only once the rows are there, for which a finger has to go', async () => {
  await drawn(<List />);
  await act(() => vi.waitFor(() => expect(list.snapshot?.records).toHaveLength(1)));
  window.dispatchEvent(new Event('pointerdown'));
  const end = vi.fn();
  const more = list.loadMore().then(end);
  await vi.waitFor(() => expect(service.asked('search').at(-1)?.body.pageNum).toBe(2));
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(end).not.toHaveBeenCalled();
  await act(async () => {
    window.dispatchEvent(new Event('pointerup'));
    await more;
  });
  expect(list.snapshot?.records).toHaveLength(2);
});
