// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import type { ExpertConfig } from '~/chat/experts/expertRecords';
import { getCachedMeetingExpert, loadMeetingExpert, pickMeetingExpert } from './meetingExpert';

const host = { user: 'ann' };
const expertNamed = (zh?: string, en?: string): ExpertConfig => ({
  name: 'meetings',
  displayFields: { ...(zh && { zh_CN: { name: zh } }), ...(en && { en_US: { name: en } }) },
});
const answers: ((configs: ExpertConfig[]) => void)[] = [];

beforeEach(() => {
  localStorage.clear();
  answers.length = 0;
  host.user = 'ann';
  window.zlobject = {
    shellreq: (command) =>
      command.includes('getuserinfo') ? JSON.stringify({ loginname: host.user }) : 's1',
  };
  vi.stubGlobal(
    'fetch',
    vi.fn(
      () =>
        new Promise((resolve) => {
          answers.push((data) => resolve(new Response(JSON.stringify({ code: 0, data }))));
        }),
    ),
  );
});

it.each([
  ['its Chinese name', expertNamed('会议专家 '), true],
  ['its English name', expertNamed(undefined, 'Meeting Expert'), true],
  ['another Chinese name before the English one', expertNamed('纪要助手', 'Meeting Expert'), false],
  ['a longer name', expertNamed('会议专家团'), false],
])('is known by %s', (_name, config, isFound) => {
  expect(pickMeetingExpert([expertNamed('基金顾问'), config], 'en-US') !== null).toBe(isFound);
});

it('is asked for once and then kept for this user alone', async () => {
  const loads = [loadMeetingExpert(), loadMeetingExpert()];
  answers[0]([expertNamed('会议专家')]);
  const [first, second] = await Promise.all(loads);
  expect(first).toMatchObject({ canonicalName: 'meetings', name: '会议专家' });
  expect(second).toBe(first);
  expect(fetch).toHaveBeenCalledOnce();
  expect(getCachedMeetingExpert()).toEqual(first);
  host.user = 'bob';
  expect(getCachedMeetingExpert()).toBeNull();
});

it('is dropped when somebody else has signed in meanwhile', async () => {
  const load = loadMeetingExpert();
  host.user = 'bob';
  answers[0]([expertNamed('会议专家')]);
  await expect(load).rejects.toThrow('Account scope changed');
  expect(localStorage).toHaveLength(0);
});
