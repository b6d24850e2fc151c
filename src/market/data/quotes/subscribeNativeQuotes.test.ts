// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { speedReducer } from '~/chat/engine/store/speedSlice';
import { subscribeNativeQuotes } from './subscribeNativeQuotes';

it("keeps what the host pushes until it's ended", () => {
  vi.spyOn(console, 'log').mockReturnValue();
  let state = speedReducer(undefined, { type: '' });
  const dispatch = (action: { type: string }) => (state = speedReducer(state, action));
  const selection = { zoltCodes: ['600519.SH'], conditions: 'MATCH' };
  subscribeNativeQuotes(selection, dispatch)();
  expect(state.stockMarketRequest.list).toEqual([]);

  const host = { webSubscribeCreate: vi.fn(() => '7'), webSubscribe: vi.fn(), webUnsubscribe: vi.fn() };
  vi.stubGlobal('zlobject', host);
  const end = subscribeNativeQuotes(selection, dispatch);
  expect(host.webSubscribe).toHaveBeenCalledWith('7', ['600519.SH'], 'MATCH');
  const [[callback]] = host.webSubscribeCreate.mock.calls as unknown as [[string]];
  const push = Reflect.get(window, callback) as (update: unknown) => void;
  push([{ zoltCode: '600519.SH', match: 1500, volume: 3 }]);
  push('[{"zoltCode":"600519.SH","match":1501},{"match":1}]');
  push('{');
  expect(state.stockMarketData).toEqual({ '600519.SH': { zoltCode: '600519.SH', match: 1501, volume: 3 } });
  end();
  expect(host.webUnsubscribe).toHaveBeenCalledWith('7');
});
