import { describe, expect, it } from 'vitest';
import { buildPendingAiMeeting } from './buildPendingAiMeeting';
import { normalizeLiveDetail } from './normalizeLiveDetail';
import { normalizeMeeting, normalizeMeetingList, normalizeMeetingPage } from './normalizeMeeting';
import { normalizeMeetingCatalog } from './normalizeMeetingCatalog';
import { selectPlaybackSource } from './selectPlaybackSource';
import { unwrapLiveDetailReply, unwrapMeetingReply } from './unwrapMeetingReply';

describe('a row of the service', () => {
  it.each<[string, object, object]>([
    ['a record with a public meeting', { amtgId: 7, body: { liveId: 9 } }, { id: 'amtg:7', liveId: 9 }],
    ['a row with its own number only', { id: 12 }, { id: 'live:12', liveId: undefined }],
    ['a false flag', { hasPlayback: false, mediaStatus: 2 }, { hasPlayback: false }],
    ['a status as text', { mediaStatus: '2' }, { hasPlayback: false }],
    [
      'a listener at work',
      { relationType: 2, status: 20 },
      { status: 'processing', processingLabel: '会议进行中' },
    ],
    [
      'an unknown state of work',
      { relationType: 2, status: 7 },
      { processingLabel: '处理中', canListen: false },
    ],
    ['a finished one', { relationType: 2, status: 51 }, { status: 'replay', processingLabel: undefined }],
    [
      'one still being written',
      { relationType: 2, status: 51, generationStatus: { summaryStatus: '1' } },
      { status: 'processing' },
    ],
    ['one with nothing', { relationType: 6, status: 0 }, { status: 'file', source: '录音上传' }],
    ['a public one without a state', { currentState: 0 }, { status: 'bookable', label: '可预约' }],
    ['a public one with minutes', { currentState: 0, hasMinutes: true }, { status: 'replay' }],
    [
      'the next day in Beijing',
      { startTime: '2024-05-01 16:30:00' },
      { startTime: '2024-05-02 00:30:00', date: '2024-05-02', dateText: '5月2日', time: '00:30' },
    ],
    ['a count of seconds', { startTime: 1_714_581_000 }, { startTime: '2024-05-02 00:30:00' }],
    ['a time in words', { startTime: '待定' }, { startTime: '待定', date: '待定', dateText: '待定' }],
    ['its own zone', { startTime: '2024-05-01T16:30:00+08:00' }, { startTime: '2024-05-01 16:30:00' }],
    ['a refusal', { hasPermission: false }, { permission: 'denied', canOpen: false }],
  ])('reads %s', (_name, row, meeting) => {
    expect(normalizeMeeting(row)).toMatchObject(meeting);
  });

  it.each([
    [{ title: '业绩会', detail: { titleEn: 'Earnings' } }, '业绩会'],
    [{ title: '业绩会', titleEn: 'Earnings' }, 'Earnings'],
    [{}, '未命名会议'],
  ])('takes the English title only of the same record: %j', (row, title) => {
    expect(normalizeMeeting(row, { locale: 'en-US' }).title).toBe(title);
  });

  it('knows subscriptions in the lists of their owner only', () => {
    const row = { amtgId: 1, relationType: 4 };
    expect(normalizeMeeting(row).isSubscribed).toBe(false);
    expect(normalizeMeeting(row, { assumeRoadshowSubscribed: true }).isSubscribed).toBe(true);
  });
});

it('reads pages under all their names', () => {
  const page = { pageNum: 1, total: 2, pageSize: 2, totalPage: 1 };
  expect(normalizeMeetingPage([{ id: 1 }, { id: 2 }])).toMatchObject(page);
  expect(normalizeMeetingPage({ rows: [{ id: 1 }], totalCount: 90, pageNo: 2, pageSize: 50 })).toMatchObject({
    pageNum: 2,
    total: 90,
    totalPage: 2,
  });
  expect(normalizeMeetingPage(null, 3)).toMatchObject({ list: [], pageNum: 3, totalPage: 1 });
  expect(normalizeMeetingList({ list: [{ liveId: 1 }, { title: 'leads nowhere' }] })).toHaveLength(1);
});

describe('a refused detail', () => {
  const reply = { code: 601114, bizMsg: '仅限受邀客户', data: { liveInfo: { liveId: 6, currentState: 3 } } };

  it('still tells of the meeting', () => {
    expect(normalizeLiveDetail(unwrapLiveDetailReply(reply), 6)).toMatchObject({
      id: 'live:6',
      permission: 'denied',
      canOpen: false,
      accessCode: 601114,
      accessMessage: '仅限受邀客户',
    });
  });

  it.each([
    { ...reply, data: { liveInfo: {} } },
    { ...reply, code: 500 },
  ])('fails without one: %j', (other) => {
    expect(() => unwrapLiveDetailReply(other)).toThrow('仅限受邀客户');
  });
});

it('tells whether a detail knows about the favourite', () => {
  const detail = (data: Record<string, object>) => normalizeLiveDetail({ data }, 1);
  expect(detail({ liveMember: { isFavorite: false } })).toMatchObject({
    isFavorite: false,
    isFavoriteKnown: true,
  });
  expect(detail({ liveInfo: {} })).toMatchObject({ id: 'live:1', isFavoriteKnown: false });
});

it.each<[unknown, unknown]>([
  [{ code: '0', data: null }, null],
  [{ list: [] }, { list: [] }],
  [{ code: 500, msg: '繁忙' }, '繁忙'],
  [{ code: 7 }, '会议接口错误（7）'],
  ['text', '会议接口返回数据格式错误'],
])('unwraps %j', (reply, outcome) => {
  if (typeof outcome === 'string') expect(() => unwrapMeetingReply(reply)).toThrow(outcome);
  else expect(unwrapMeetingReply(reply)).toEqual(outcome);
});

describe('a live stream', () => {
  const list = [
    { type: 'mp4', url: 'https://x/a.mp4' },
    { type: 'M3U8', url: 'https://x/a.m3u8' },
  ];
  const hex = (text: string) => Buffer.from(text).toString('hex');
  const base64 = Buffer.from(JSON.stringify(list)).toString('base64');

  it.each<[string, Record<string, unknown>, string | undefined]>([
    ['plain', { broadcastUrlV3: list }, 'https://x/a.m3u8'],
    ['signed', { broadcastUrlV3: hex(`${base64}key`), signKey: 'key' }, 'https://x/a.m3u8'],
    ['without its key', { broadcastUrlV3: hex(base64), signKey: 'key' }, 'https://x/a.m3u8'],
    ['an older list', { broadcastUrlV3: '', broadcastUrlV2: JSON.stringify(list) }, 'https://x/a.m3u8'],
    ['without types', { broadcastUrlV2: [{ url: 'https://x/b.flv?a=1' }] }, 'https://x/b.flv?a=1'],
    ['nothing', { broadcastUrlV2: '{}' }, undefined],
  ])('is found: %s', (_name, reply, url) => {
    expect(selectPlaybackSource(reply)?.url).toBe(url);
  });

  it('has the format of its address', () => {
    expect(selectPlaybackSource({ broadcastUrlV2: 'https://x/b.flv?a=1' })?.format).toBe('flv');
  });
});

it('lists "other" industries last', () => {
  const newCategoryList = ['其他', '银行', '食品', '银行'].map((name) => ({
    newCategoryId: name.length + name,
    name,
  }));
  const { industries, types } = normalizeMeetingCatalog(
    {
      varietyList: [{ name: '股票', newCategoryList }],
      propertyList: [{ propertyId: 7, name: '业绩发布', nameEn: 'Earnings' }],
    },
    { locale: 'en-US' },
  );
  expect(industries.map(({ label }) => label)).toEqual(['食品', '银行', '其他']);
  expect(types).toEqual([{ key: '7', label: 'Earnings', sortLabel: '业绩发布' }]);
});

it.each([
  [undefined, { relationType: 2, aiListen: true, topic: 'AI听会', people: '123' }],
  ['网络资源', { relationType: 3, network: true, meetingCode: undefined }],
])('stands in for a new task of %s', (source, meeting) => {
  const task = buildPendingAiMeeting({
    amtgId: 5,
    meetingCode: '123',
    startTime: '2024-05-01 06:00:00',
    source,
  });
  expect(task).toMatchObject({
    id: 'amtg:5',
    status: 'processing',
    time: '14:00',
    canOpen: true,
    ...meeting,
  });
});
