// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sendUserAction, track } from './sendUserAction';
import { type ChatTrackAction, trackActionId, trackChatAction, trackEvent } from './trackingAdapter';
import { writeChatLog } from './writeChatLog';

let sent: { actionid: string; params?: unknown }[];
const log = vi.spyOn(console, 'log').mockImplementation(() => undefined);
const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);

beforeEach(() => {
  sent = [];
  const shellreq = (command: string) => {
    const { operate, data } = JSON.parse(command);
    // Other commands go through the same member, so only the counted actions are collected.
    if (operate === 'useraction') sent.push(data);
  };
  window.zlobject = { shellreq };
});
afterEach(() => {
  delete window.zlobject;
  // Clears the recorded calls but leaves the console spies in place, which are set up once for all
  // tests.
  vi.clearAllMocks();
});

// The newer number is the old one less 59: 062 gives 003 and 108 gives 049. 061 and 109 lie just
// outside the range and are counted once.
it.each([
  ['922607540062', ['922607540062', '922610860003']],
  ['922607540108', ['922607540108', '922610860049']],
  ['922607540109', ['922607540109']],
  ['922607540061', ['922607540061']],
])('action %s counts as %j', (id, counted) => {
  sendUserAction(id, { zoltSessionId: 'secret' });
  expect(sent.map(({ actionid }) => actionid)).toEqual(counted);
  expect(log).toHaveBeenCalledTimes(counted.length);
  // The parameters do go to the host, but the console line is built without them.
  expect(JSON.stringify(log.mock.calls)).not.toContain('secret');
});

// The last id contains 9226041700, the family that is reported without parameters.
it.each([
  ['Linux; Android 12', '922607540062', [{ paramname: 'a', paramvalue: 1 }]],
  ['iPhone; CPU iPhone OS 14', '922607540062', { a: 1 }],
  ['iPhone; CPU iPhone OS 14', '92260417001', undefined],
])('%s gets the parameters of %s as %j', (agent, id, params) => {
  // The device is asked for at each call, so replacing the getter works after the import. It is
  // restored by hand because afterEach only clears calls.
  const userAgent = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);
  track(id, { a: 1 });
  userAgent.mockRestore();
  expect(sent).toEqual([{ actionid: id, ...(params && { params }) }]);
});

it('reports named events and chat actions, and warns of what nobody counts', () => {
  // The nested context is not a flat value and is dropped; SkillName stays.
  trackEvent('skill.case.open', { SkillName: 'x', context: { deep: true } });
  trackChatAction('answerPlay');
  // An unknown chat action is passed over silently, so the warnings below are only two.
  trackChatAction('nothing' as ChatTrackAction);
  expect(sent).toEqual([
    { actionid: '922607540113', params: [{ paramname: 'SkillName', paramvalue: 'x' }] },
    { actionid: '922610960042', params: [] },
  ]);
  trackEvent('expert.team.enter');
  trackActionId('');
  expect(warn.mock.calls).toEqual([
    ['[trackingAdapter] unknown event: expert.team.enter'],
    ['[trackingAdapter] actionId is required'],
  ]);
  expect(sent).toHaveLength(2);
});

it('writes chat logs: to the host’s file only, or everywhere', () => {
  const logWeb = vi.fn();
  // Copies the host of beforeEach, so that shellreq goes on collecting actions.
  window.zlobject = { ...window.zlobject, logWeb };
  expect(writeChatLog({ a: 1 }, { channel: 'native', level: 'warn', tag: 'Tag' })).toBe(true);
  expect(logWeb).toHaveBeenLastCalledWith('Tag', '[W] {"a":1}');
  expect([log.mock.calls.length, sent.length]).toEqual([0, 0]);

  expect(writeChatLog('text')).toBeUndefined();
  expect(log).toHaveBeenCalledWith(
    expect.objectContaining({ content: 'text', version: '23.4.6', type: 'orvexChat' }),
  );
  expect(logWeb).toHaveBeenCalledTimes(2);
  expect(sent[0].actionid).toBe('922604220006');
});
