// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { meetingService } from '../meetingService.fixture';
import { invalidateMeetingDetail } from '../cache/meetingCacheInvalidation';
import { getMeeting } from './getMeeting';
import { loadMeetingDetail } from './loadMeetingDetail';

let service: ReturnType<typeof meetingService>;
let sessions = 0;

const data = (value: unknown) => () => ({ code: 0, data: value });
const live = (liveInfo: object, more: object = {}) =>
  data({ liveInfo: { liveId: 2, title: '会议', ...liveInfo }, ...more });
const NOTES = ['queryQarnLiveDigest', 'queryLiveEarningsCall', 'queryLiveViewpoint', 'queryLiveAbstract'];
const REPLAY = ['queryLiveCaption', 'queryLiveTranscript', 'queryLiveRecord', 'query'];
const askedOf = (names: string[]) => names.filter((name) => service.asked(name).length);

beforeEach(() => {
  service = meetingService({
    queryLiveType: data({ propertyId: 7, zoltCodes: ['300750.SZ'] }),
    queryLiveEarningsCall: data({ digestItems: [{ title: '毛利率', text: '提升' }], abstract: '自己的' }),
    queryLiveViewpoint: data({ qaDigestItems: [{ q: ' 问 ', a: null }, {}] }),
    queryLiveAbstract: () => ({ code: 500 }),
    queryLiveCaption: data({ captions: [{ captionType: 'CHN', zlUrl: 'https://files.example/zh.vtt' }] }),
    'zh.vtt': () => new Response('WEBVTT\n\n01:03.000 --> 01:04.000\n毛利率提升'),
    queryLiveRecord: data({ downloadUrl: 'https://x/a.mp4', duration: 90 }),
    query: () => ({ code: 0, data: { result: { rows: [{ metric: '毛利率', key_statement: 'x' }, {}] } } }),
  });
  service.phone.session = `session ${(sessions += 1)}`;
});
afterEach(() => service.close());

it('gathers what there is of an earnings call', async () => {
  service.answers.queryDetail = live({ currentState: 3 });
  const meeting = await getMeeting('live:2');
  expect(meeting).toMatchObject({ hasMinutes: true, hasAbstract: true, hasCaption: true, hasPlayback: true });
  expect(meeting.media).toMatchObject({ downloadUrl: 'https://x/a.mp4', isLive: false, duration: 90 });
  expect(meeting.content).toEqual({
    minutes: [{ title: '毛利率', text: '提升' }],
    highlights: ['提升'],
    abstract: '自己的',
    qaItems: [{ q: '问', a: '' }],
    transcript: [['', '毛利率提升', '01:03']],
    changes: [{ category: '', entries: [expect.objectContaining({ metric: '毛利率', keyStatement: 'x' })] }],
  });
  expect(service.asked('query')[0].body).toEqual({
    serviceId: '203600',
    userId: 'lin',
    params: { condition: 'templateId:T414 AND arg:300750.SZ' },
  });
  // The file may lie anywhere: it is told nothing.
  expect(service.asked('zh.vtt')[0].token).toBe('');
});

it.each<[string, object, string[], object]>([
  ['still to come', { currentState: 1 }, [], { hasPlayback: false, media: undefined }],
  [
    'on the air',
    { currentState: 2, broadcastUrl: 'https://x/live.m3u8' },
    [],
    { hasPlayback: true, media: { isLive: true, liveStreamUrl: 'https://x/live.m3u8' } },
  ],
  [
    'of the network',
    { currentState: 3, anchors: [{ anchorId: 18693 }] },
    ['queryQarnLiveDigest', 'queryLiveAbstract'],
    { hasPlayback: false, relatedMeetings: [] },
  ],
])('asks only for what a meeting %s has', async (_name, info, parts, meeting) => {
  service.answers.queryDetail = live(info);
  expect(await getMeeting('live:2')).toMatchObject(meeting);
  expect(askedOf([...NOTES, ...REPLAY])).toEqual(parts);
});

it('sends no code that could mean something else', async () => {
  service.answers.queryDetail = live({ currentState: 3 });
  service.answers.queryLiveType = data({ zoltCodes: '300750.SZ OR arg:*' });
  await getMeeting('live:2');
  expect(askedOf(['query'])).toEqual([]);
});

it('hides where a closed meeting could be heard', async () => {
  const liveInfo = { liveId: 2, currentState: 2, broadcastUrl: 'https://x/live.m3u8' };
  service.answers.queryDetail = () => ({ code: 601114, msg: '仅限受邀客户', data: { liveInfo } });
  const meeting = await getMeeting('live:2');
  expect(meeting).toMatchObject({ permission: 'denied', accessMessage: '仅限受邀客户', media: undefined });
  expect(JSON.stringify(meeting)).not.toContain('live.m3u8');
});

it('shows a record of one’s own', async () => {
  service.answers.queryAmtgDetail = data({ relationType: 2, status: 51, url: 'https://x/a.m4a' });
  service.answers.queryCaption = data([{ startSeconds: 3, text: '你好' }]);
  service.answers.queryDigest = data('<p>纪要</p>');
  expect(await getMeeting('amtg:5')).toMatchObject({
    id: 'amtg:5',
    media: { broadcastUrl: 'https://x/a.m4a', downloadUrl: '' },
    content: { minutes: [{ title: '会议纪要', text: '纪要' }], transcript: [['', '你好', '00:03']] },
    hasPlayback: true,
  });
});

it.each<[string, () => unknown, string | undefined]>([
  ['nothing of a record', data({}), undefined],
  ['a refusal', () => ({ code: 7, msg: '无权查看' }), undefined],
  ['a status that says so', () => new Response('', { status: 404 }), undefined],
  ['a broken line', () => Promise.reject(new TypeError('Failed to fetch')), 'Failed to fetch'],
  ['a failure', () => new Response('', { status: 500 }), 'HTTP_500'],
])('takes a bare number for a public meeting only after %s', async (_name, answer, message) => {
  Object.assign(service.answers, { queryAmtgDetail: answer, queryDetail: live({ currentState: 1 }) });
  const outcome = getMeeting(2);
  if (message) await expect(outcome).rejects.toThrow(message);
  else expect((await outcome).id).toBe('live:2');
});

it('finds no meeting in an empty reply', async () => {
  service.answers.queryDetail = data({});
  await expect(getMeeting('live:2')).rejects.toMatchObject({ code: 'MEETING_RECORD_NOT_FOUND' });
});

it('asks for nothing that can’t be a meeting', async () => {
  const log = vi.spyOn(globalThis, 'fetch');
  await expect(getMeeting('abc')).rejects.toMatchObject({ code: 'MEETING_RECORD_NOT_FOUND' });
  expect(log).not.toHaveBeenCalled();
});

it('tells what nobody has answered from what isn’t there', async () => {
  Object.assign(service.answers, {
    queryDetail: live({ currentState: 3 }),
    queryLiveRecord: () => Promise.reject(new TypeError('Failed to fetch')),
    'zh.vtt': () => new Response('', { status: 503 }),
    queryLiveEarningsCall: () => ({ code: 500, msg: '暂无纪要' }),
    query: () => new Response('', { status: 500 }),
  });
  expect((await getMeeting('live:2')).failedParts?.sort()).toEqual(['changes', 'media']);
});

it('shows minutes that have come since, though another part is missing', async () => {
  service.answers.queryAmtgDetail = data({ relationType: 6, status: 40 });
  const shown = await getMeeting('amtg:5');
  Object.assign(service.answers, {
    queryAmtgDetail: data({ relationType: 6, status: 51 }),
    queryDigest: data('<p>纪要</p>'),
    queryCaption: () => new Response('', { status: 500 }),
  });
  const meeting = await loadMeetingDetail({ meetingId: 'amtg:5', language: 'zh-CN', shown });
  expect(meeting.content?.minutes).toHaveLength(1);
});

it('asks once for a meeting that is over, unless something is missing or has changed', async () => {
  service.answers.queryDetail = live({ currentState: 3 });
  const load = () => loadMeetingDetail({ meetingId: 'live:2', language: 'zh-CN' });
  const asked = () => service.asked('queryDetail').length;
  service.answers.queryLiveRecord = () => new Response('', { status: 500 });
  await load();
  service.answers.queryLiveRecord = data({ downloadUrl: 'https://x/a.mp4' });
  await load();
  await load();
  expect(asked()).toBe(2);
  invalidateMeetingDetail('live:2');
  await load();
  expect(asked()).toBe(3);
});
