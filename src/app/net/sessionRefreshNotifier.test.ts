// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import {
  beginSessionRecovery,
  endSessionRecovery,
  notifySessionRefreshed,
  resetSessionNotifier,
  SESSION_REFRESHED_EVENT,
  type SessionRefreshDetail,
  trackSessionId,
} from './sessionRefreshNotifier';

let heard: SessionRefreshDetail[] = [];
window.addEventListener(SESSION_REFRESHED_EVENT, (event) => {
  heard.push((event as CustomEvent<SessionRefreshDetail>).detail);
});

beforeEach(() => {
  resetSessionNotifier();
  heard = [];
});

it('notices a changed id, but neither the first nor an empty one', async () => {
  const counts = [];
  for (const id of ['a', 'a', 'b', '', 'c']) {
    trackSessionId(id);
    await Promise.resolve();
    counts.push(heard.length);
  }
  expect(counts).toEqual([0, 0, 1, 1, 2]);
});

it('tells a renewal with a host callback once, in the words of the host', async () => {
  trackSessionId('old');
  const scope = beginSessionRecovery();
  trackSessionId('new');
  notifySessionRefreshed({ code: '1', msg: 'renewed', source: 'native', sessionId: 'new' });
  await Promise.resolve();
  endSessionRecovery(scope, { success: true, sessionId: 'new' });
  await Promise.resolve();
  expect(heard).toMatchObject([{ code: '1', msg: 'renewed', source: 'native', recoveryId: scope.id }]);
});

it('tells a renewal without a callback once, as the end of the recovery', async () => {
  trackSessionId('old');
  const scope = beginSessionRecovery();
  trackSessionId('new');
  endSessionRecovery(scope, { success: true, sessionId: 'new' });
  await Promise.resolve();
  expect(heard).toMatchObject([{ source: 'session-recovery', recoveryId: scope.id }]);
});

it('tells every failure', async () => {
  notifySessionRefreshed({ code: 0, msg: 'no' });
  notifySessionRefreshed({ code: 0, msg: 'no' });
  await Promise.resolve();
  expect(heard.map(({ code }) => code)).toEqual(['0', '0']);
  expect(heard[1].revision).toBe(heard[0].revision + 1);
});

it('sends nothing that waited when it is reset', async () => {
  notifySessionRefreshed({ sessionId: 'a' });
  resetSessionNotifier();
  await Promise.resolve();
  expect(heard).toEqual([]);
});
