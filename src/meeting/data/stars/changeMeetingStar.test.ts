// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it } from 'vitest';
import { normalizeMeeting } from '../../records/normalizeMeeting';
import { meetingService } from '../meetingService.fixture';
import { changeMeetingStar } from './changeMeetingStar';

let service: ReturnType<typeof meetingService>;
beforeEach(() => {
  const booked = { amtgId: 5, relationType: 4, liveId: 12, currentState: 1 };
  service = meetingService({
    queryAmtgListV2: () => ({ code: 0, data: { list: [booked], totalPage: 1 } }),
  });
});
afterEach(() => service.close());

it.each([
  ['cancels a booking that was seen', true, 1],
  ['shows a booking that wasn’t, and leaves it', false, 0],
])('%s', async (_name, isSubscribed, times) => {
  service.phone.userid = `reader ${times}`;
  const seen = { ...normalizeMeeting({ liveId: 12, currentState: 1 }), isSubscribed };
  const change = await changeMeetingStar(seen, 'zh-CN');
  expect(change?.meeting.isSubscribed).toBe(!isSubscribed);
  expect(service.asked('delete')).toHaveLength(times);
});
