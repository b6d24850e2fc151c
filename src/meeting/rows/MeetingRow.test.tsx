// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { normalizeMeeting } from '../records/normalizeMeeting';
import { MeetingRow } from './MeetingRow';

const [onOpen, onStar] = [vi.fn(), vi.fn()];

beforeEach(() => {
  initTranslations('zh-CN');
  vi.clearAllMocks();
});

async function rowOf(fields: object) {
  const meeting = normalizeMeeting({ title: '周会', ...fields });
  const page = await drawn(<MeetingRow meeting={meeting} onOpen={onOpen} onStar={onStar} />);
  const star = page.querySelector('.meeting-star');
  return {
    row: page.querySelector('article')!,
    star,
    says: page.querySelector('.meeting-status')?.textContent,
    stars: star && star.getAttribute('aria-pressed'),
  };
}

it.each<[object, string, string | null]>([
  [{ liveId: 1, currentState: 3, isFavorite: true }, '回放', 'true'],
  [{ liveId: 1, currentState: 1, isFavorite: true }, '可预约', 'false'],
  [{ liveId: 1, currentState: 3, isNetworkResource: true }, '网络资源', 'false'],
  [{ amtgId: 1, relationType: 2, status: 20 }, '会议进行中', null],
  [{ amtgId: 1, relationType: 2, status: 23 }, '处理失败', null],
  [{ amtgId: 1, relationType: 6, status: 40 }, '处理中', null],
  // Nobody but its owner knows of it: there is nothing to be marked.
  [{ amtgId: 1, relationType: 3, status: 51 }, '回放', null],
])('%j says %s; its star: %s', async (fields, status, starred) => {
  expect(await rowOf(fields)).toMatchObject({ says: status, stars: starred });
});

it('opens by a tap anywhere but on its star', async () => {
  const { row, star } = await rowOf({ liveId: 1, currentState: 3 });
  (star as HTMLElement).click();
  expect([onOpen.mock.calls.length, onStar.mock.calls.length]).toEqual([0, 1]);
  row.querySelector('h3')?.click();
  expect(onOpen).toHaveBeenCalledTimes(1);
});
