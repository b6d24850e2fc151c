// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createMeetingUploadStore } from './createMeetingUploadStore';
import { isAudioFile, isRecordingFile } from './isRecordingFile';
import { MeetingVodError } from './MeetingVodError';
import { postMeetingVod } from './postMeetingVod';
import type { RecordingUploadOptions } from './uploadRecording';

const recording = new File(['x'], 'a.wav', { type: 'audio/wav' });

it.each([
  ['A.M4A', '', true, true],
  ['a.txt', 'audio/mpeg', true, true],
  ['a.txt', 'text/plain', false, false],
  ['a.mp4', 'video/mp4', true, false],
])('knows whether %s (%s) is a recording', (name, type, isRecording, isAudio) => {
  const file = new File(['x'], name, { type });
  expect([isRecordingFile(file), isAudioFile(file)]).toEqual([isRecording, isAudio]);
});

describe('the service behind an upload', () => {
  let answer: () => Promise<Response> | Response;
  const refreshSession = vi.fn();
  beforeEach(() => {
    refreshSession.mockClear();
    vi.stubGlobal('fetch', async () => answer());
    window.zlobject = { refreshSession, shellreq: () => '' };
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    delete window.zlobject;
  });

  const post = (phase: 'preparing' | 'notifying', signal?: AbortSignal) =>
    postMeetingVod('/api/x', {}, { phase, language: 'zh-CN', signal }).catch((error: unknown) => error);

  it.each<[string, () => Promise<Response> | Response, string, boolean]>([
    ['a refusal', () => new Response('', { status: 404 }), 'HTTP_404', false],
    ['a failure', () => new Response('', { status: 502 }), 'HTTP_502', true],
    ['a broken line', () => Promise.reject(new TypeError('Failed to fetch')), 'Failed to fetch', true],
    ['no JSON', () => new Response('x'), '录音上传响应格式异常', true],
    ['no result', () => Response.json({}), '录音上传响应缺少处理结果', true],
    ['a code', () => Response.json({ code: 17 }), '录音上传失败（17）', false],
  ])('may have taken it after %s: %s', async (_name, reply, message, outcomeUnknown) => {
    answer = reply;
    expect(await post('notifying')).toMatchObject({ message, outcomeUnknown, cancelled: false });
    expect(await post('preparing')).toMatchObject({ message, outcomeUnknown: false });
  });

  it.each([
    ['once, and renewed for the next tap', 'preparing', 1],
    ['again, so that the file needn’t be sent again', 'notifying', 2],
  ] as const)('is asked in an expired session %s', async (_name, phase, times) => {
    vi.useFakeTimers();
    const replies = [{ code: 10010 }, { code: 0, data: 'taken' }];
    answer = vi.fn(() => Response.json(replies.shift()));
    const outcome = post(phase);
    await vi.advanceTimersByTimeAsync(2500);
    expect(await outcome).toEqual(times === 2 ? 'taken' : expect.any(MeetingVodError));
    expect(answer).toHaveBeenCalledTimes(times);
    expect(refreshSession).toHaveBeenCalledTimes(1);
    vi.useRealTimers();
  });

  it('isn’t waited for without end', async () => {
    vi.useFakeTimers();
    answer = () => new Promise<Response>(() => undefined);
    const outcome = post('notifying');
    await vi.advanceTimersByTimeAsync(120_000);
    expect(await outcome).toMatchObject({ outcomeUnknown: true });
    vi.useRealTimers();
  });

  it('is left at once', async () => {
    answer = () => new Promise<Response>(() => undefined);
    const abort = new AbortController();
    const outcome = post('notifying', abort.signal);
    abort.abort();
    expect(await outcome).toMatchObject({ cancelled: true, outcomeUnknown: false });
  });
});

describe('the upload of a page', () => {
  const result = { accepted: true, source: '', amtgId: 1, fileId: '', outsideFileId: '' } as const;
  let owner = 'lin';
  let run: RecordingUploadOptions;
  let end: { resolve: (value: typeof result) => void; reject: (error: unknown) => void };
  const onAccepted = vi.fn();
  const make = () =>
    createMeetingUploadStore({
      getSession: () => owner,
      onAccepted,
      upload: (options) => {
        run = options;
        return new Promise((resolve, reject) => {
          end = { resolve, reject };
        });
      },
    });
  let store: ReturnType<typeof make>;
  beforeEach(() => {
    owner = 'lin';
    onAccepted.mockClear();
    store = make();
  });
  const task = () => store.getSnapshot().task;

  it('goes through its phases, once for each percent', async () => {
    const changes = vi.fn();
    const started = store.start({ file: recording });
    run.onProgress?.(0.5);
    run.onPhase?.('uploading');
    store.subscribe(changes);
    for (const fraction of [0.004, 0.11, 0.112, 0.996]) run.onProgress?.(fraction);
    expect(task()).toMatchObject({ phase: 'uploading', progress: 100 });
    expect(changes).toHaveBeenCalledTimes(2);
    run.onPhase?.('notifying');
    expect(store.cancel()).toBe(false);
    void store.start({ file: new File([], 'other') });
    end.resolve(result);
    await started;
    expect(task()).toMatchObject({ phase: 'accepted', file: null, fileName: 'a.wav' });
    expect([store.getSnapshot().acceptedRevision, onAccepted.mock.calls.length]).toEqual([1, 1]);
  });

  it('can be cancelled and started again', async () => {
    const started = store.start({ file: recording });
    expect(store.cancel()).toBe(true);
    expect(run.signal?.aborted).toBe(true);
    end.resolve(result);
    await started;
    expect(task()).toMatchObject({ phase: 'cancelled', file: recording });
    void store.start({ file: recording });
    expect(task()).toMatchObject({ id: 2, phase: 'preparing' });
  });

  it('waits for a look at the records when nobody knows how it ended', async () => {
    const started = store.start({ file: recording });
    end.reject(new MeetingVodError('x', { phase: 'notifying' }));
    await started;
    void store.start({ file: recording });
    expect([store.dismiss(), store.acknowledgeUnknown(9), task()?.id]).toEqual([false, false, 1]);
    expect([store.acknowledgeUnknown(1), task()]).toEqual([true, null]);
  });

  it('ends with its owner, and gives the next one no record', async () => {
    const started = store.start({ file: recording });
    owner = 'chen';
    run.onPhase?.('uploading');
    expect([task(), run.signal?.aborted]).toEqual([null, true]);
    end.resolve(result);
    await started;
    expect([task(), onAccepted.mock.calls.length]).toEqual([null, 0]);
  });
});
