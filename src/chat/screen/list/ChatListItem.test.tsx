// @vitest-environment jsdom
import { act, createRef } from 'react';
import { Provider, useSelector } from 'react-redux';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { initTranslations } from '~/i18n/translate';
import { A2AClient } from '~/chat/engine/client/A2AClient';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { ChatListItem } from './ChatListItem';
import { appStore } from '~/chat/engine/store/store';
import { json, seededScript, TestAgent } from '~/chat/engine/stream/testAgent';

const container = createRef<HTMLDivElement>();
let agent: TestAgent;
let points: number;

function Conversation() {
  const qaList = useSelector(({ a2a }: ConversationState) => a2a.qaList);
  return qaList.map((item) => <ChatListItem key={item.index} data={item} chatListContainerRef={container} />);
}

beforeAll(() => {
  initTranslations('en-US');
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  points = 50;
  invalidateAccountScope();
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) =>
    url === '/agent' ? agent.answer(init) : json({ code: 200, data: { totalBalance: points } }),
  );
  appStore.dispatch(a2aActions.clearQAList());
  appStore.dispatch(a2aActions.setShowRechargeDialog(false));
  appStore.dispatch(a2aActions.setA2AClient(new A2AClient({ url: '/agent' })));
});
afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const seconds = (count: number) => act(() => vi.advanceTimersByTimeAsync(count * 1000));

async function ask() {
  appStore.dispatch(a2aActions.appendQAItem({ question: 'How is the market?', loading: true }));
  return drawn(
    <Provider store={appStore}>
      <Conversation />
    </Provider>,
  );
}

const failsOnce = () =>
  new TestAgent(seededScript(20), undefined, () =>
    agent.calls.length === 1 ? json({}, { status: 400 }) : undefined,
  );

it('offers to ask again when nothing has come, and then asks the same question', async () => {
  agent = failsOnce();
  const element = await ask();
  await seconds(1);
  expect(element.querySelector('[role=alert]')?.textContent).toContain('If the network is abnormal');
  await act(() => element.querySelector<HTMLButtonElement>('.ask-again')?.click());
  await seconds(5);
  expect(appStore.getState().a2a.qaList).toMatchObject([{ taskState: 'completed' }]);
  expect(element.querySelector('.chat-list-item-answer')).not.toBeNull();
  expect(element.querySelector('[role=alert]')).toBeNull();
});

it('opens the recharge dialog instead when no points are left', async () => {
  agent = failsOnce();
  points = 0;
  const element = await ask();
  await seconds(1);
  await act(() => element.querySelector<HTMLButtonElement>('.ask-again')?.click());
  await seconds(5);
  expect(appStore.getState().a2a.showRechargeDialog).toBe(true);
  expect(agent.calls).toHaveLength(1);
});

it('tells that an answer is interrupted, and reconnects at once when asked to', async () => {
  let isDown = true;
  agent = new TestAgent(seededScript(200), { kind: 'close', afterEvents: 5 }, ({ method }) =>
    method === 'tasks/resubscribe' && isDown ? json({}, { status: 500 }) : undefined,
  );
  const element = await ask();
  await seconds(40);
  const notice = () => element.querySelector('[role=status]')?.textContent;
  expect(notice()).toBe('Answer connection interrupted. Trying to reconnect.Reconnect now');
  isDown = false;
  await act(() => element.querySelector<HTMLButtonElement>('[role=status] button')?.click());
  await seconds(1);
  expect(notice()).toBeUndefined();
  expect(appStore.getState().a2a.qaList).toMatchObject([{ taskState: 'completed' }]);
});
