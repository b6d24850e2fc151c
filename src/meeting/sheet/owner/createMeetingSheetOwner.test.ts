// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Meeting } from '../../records/Meeting';
import { createMeetingUploadStore } from '../../upload/createMeetingUploadStore';
import type { FromOwner } from '../MeetingSheetMessage';
import {
  type MeetingSheetKind,
  type MeetingSheetResult,
  watchMeetingSheetResults,
} from '../meetingSheetResults';
import { createMeetingSheetOwner } from './createMeetingSheetOwner';

const FILES = 'orvexapp://localhost/__meeting_recording_file__/';
/**
 * The size fits the three bytes of "abc" that fetchFile returns, so this file passes as complete.
 */
const file = { url: `${FILES}1`, name: 'a.wav', type: 'audio/wav', size: 3 };

/**
 * Who is signed in. Owner and store read it through getSession at each check, so assigning it in
 * the middle of a test acts as a change of user.
 */
let session = '';
/**
 * This and createMeeting are filled in by the fakes when the work starts, so the test decides when
 * it ends. They can't be used before that.
 */
let endUpload: () => void;
let createMeeting: (meeting: Meeting) => void;
let sent: FromOwner[] = [];
let heard: string[] = [];
let undo: (() => void)[] = [];

beforeEach(() => {
  // The load limit and the session check run on timers, which the tests move by hand.
  vi.useFakeTimers();
  [session, sent, heard] = ['lin', [], []];
});
// Every test uses the id "sheet" on the same window, so an owner left listening would answer the
// next test's calls too. It has to go before the real timers return, because it clears fake ones.
afterEach(() => {
  undo.forEach((end) => end());
  undo = [];
  vi.useRealTimers();
});

/**
 * Opens a sheet with the real owner and the real upload store; only the session, the network and
 * the phone are fakes.
 */
function openSheet(kind: MeetingSheetKind) {
  const getSession = () => session;
  const invalidate = vi.fn();
  const owner = createMeetingSheetOwner({
    send: (message) => sent.push(message),
    getSession,
    invalidate,
    store: createMeetingUploadStore({
      getSession,
      upload: () =>
        new Promise((resolve) => {
          endUpload = () => resolve({ accepted: true, source: '', amtgId: 1, fileId: '', outsideFileId: '' });
        }),
    }),
    createAiMeeting: () =>
      new Promise((resolve) => {
        createMeeting = resolve;
      }),
    fetchFile: async () => new Response('abc'),
  });
  const hear = (result: MeetingSheetResult) =>
    heard.push(result.action === 'closed' ? result.reason : result.action);
  undo.push(owner.dispose, watchMeetingSheetResults(hear));
  owner.open(kind, { requestId: 'sheet' });
  return { owner, invalidate };
}

/**
 * Gives each call an id of its own. A test that passes the same rpcId twice plays a message
 * delivered twice.
 */
let calls = 0;
/** What the sheet is told, or why not. */
async function call(method: string, payload = {}, rpcId = `call ${(calls += 1)}`): Promise<unknown> {
  const detail = { requestId: 'sheet', rpcId, method, payload };
  window.dispatchEvent(new CustomEvent('orvex:meeting-sheet-action', { detail }));
  // Moving by 0 ms also lets waiting promises finish, so the reply is in `sent` by the next line.
  await vi.advanceTimersByTimeAsync(0);
  const reply = sent.find((message) => message.action === 'owner-reply' && message.rpcId === rpcId);
  if (reply?.action !== 'owner-reply') return undefined;
  return reply.ok ? reply.result : reply.error.message;
}

const day = (startDate: string, endDate: string) => ({ startDate, endDate });

it('takes days once, and only real ones', async () => {
  openSheet('date');
  // 30 February is refused without using up the sheet: the next call still succeeds.
  expect(await call('apply-date', day('2025-02-30', '2025-03-01'))).toBe('日期范围无效');
  const range = day('2025-03-09', '2025-03-09');
  // An end before the start is moved up to the start, so 9 March to 1 March becomes 9 March alone.
  expect(await call('apply-date', day('2025-03-09', '2025-03-01'))).toEqual(range);
  expect(heard).toEqual(['date-applied']);
  expect(await call('apply-date', range)).toBe('日期面板已失效');
});

// In the first row "../x" leaves the folder once the address is parsed. In the third, 6 bytes are
// announced and 3 arrive.
it.each<[string, MeetingSheetKind, string, object, string]>([
  ['a file of somebody else’s', 'upload', 'start-upload', { ...file, url: `${FILES}../x` }, '录音文件无效'],
  ['an empty file', 'upload', 'start-upload', { ...file, size: 0 }, '录音文件无效'],
  ['half a file', 'upload', 'start-upload', { ...file, size: 6 }, '录音文件不完整'],
  ['nothing to try again', 'upload', 'retry', {}, '当前任务不能重试'],
  ['what it doesn’t know', 'upload', 'delete', {}, '不支持的会议操作'],
  ['another sheet’s work', 'date', 'cancel', {}, '会议操作类型不匹配'],
])('refuses %s', async (_name, kind, method, payload, reason) => {
  openSheet(kind);
  expect(await call(method, payload)).toBe(reason);
});

it('uploads a file once, and says once that it was taken', async () => {
  openSheet('upload');
  expect(await call('start-upload', file, 'first')).toMatchObject({
    snapshot: { task: { phase: 'preparing', file: null, retryable: true } },
  });
  // The same rpcId again gets no second reply, hence the single one counted below.
  await call('start-upload', file, 'first');
  expect(sent.filter(({ action }) => action === 'owner-reply')).toHaveLength(1);
  endUpload();
  await vi.advanceTimersByTimeAsync(0);
  // The first address stays marked as taken after the upload has ended. The second one is new and
  // gets past that check, but the accepted task in the store stops it.
  expect(await call('start-upload', file)).toBe('上传任务已开始');
  expect(await call('start-upload', { ...file, url: `${FILES}2` })).toBe('请先处理已有上传结果');
  expect(heard).toEqual(['accepted']);
});

it('tells nobody else of a meeting that comes after its user has gone', async () => {
  const { invalidate } = openSheet('ai');
  await call('create-ai', { meetingInfo: 'x' });
  expect(await call('create-ai', { meetingInfo: 'x' })).toBe('会议创建正在处理中');
  session = 'chen';
  createMeeting({} as Meeting);
  // The meeting arrives first, under the new session, so no lists are refreshed and no news is
  // told. At 1000 ms the session check closes the sheet.
  await vi.advanceTimersByTimeAsync(1000);
  expect(invalidate).not.toHaveBeenCalled();
  expect(heard).toEqual(['session-changed']);
  expect(sent[sent.length - 1]).toEqual({ action: 'close', requestId: 'sheet' });
});

it('gives way to the page’s own sheet when nothing is heard for 30 seconds', async () => {
  const { owner } = openSheet('ai');
  // Ignored, because the first sheet is still open: only its two messages are found below.
  owner.open('upload');
  await vi.advanceTimersByTimeAsync(29_999);
  expect(sent.map(({ action }) => action)).toEqual(['open', 'snapshot']);
  await vi.advanceTimersByTimeAsync(1);
  expect(heard).toEqual(['load-timeout', 'fallback']);
  // The owner can open again after a timeout. This time the snapshot call stops the load timer, so
  // a further minute adds nothing to `heard`.
  owner.open('ai', { requestId: 'sheet' });
  await call('snapshot');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(heard).toHaveLength(2);
});
