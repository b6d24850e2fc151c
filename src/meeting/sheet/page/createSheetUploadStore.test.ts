// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { callMeetingSheetRpc } from './callMeetingSheetRpc';
import { createSheetUploadStore } from './createSheetUploadStore';

interface Call {
  rpcId: string;
  method: string;
  payload: { base64?: string; index?: number };
}

let calls: Call[] = [];
/** What the phone answers by itself; nothing for methods that it leaves open. */
let answers: Record<string, object | undefined> = {};

const say = (name: string, detail: object) =>
  window.dispatchEvent(
    new CustomEvent(`orvex:meeting-sheet-${name}`, { detail: { requestId: 'sheet', ...detail } }),
  );
const reply = ({ rpcId }: Call, detail: object) => say('reply', { rpcId, ...detail });

beforeEach(() => {
  calls = [];
  answers = { 'file-begin': {}, 'file-chunk': {}, 'file-abort': {}, snapshot: { snapshot: idle } };
  window.__orvexMeetingSheetProtocol = 'v1';
  window.__orvexMeetingSheet = { requestId: 'sheet', kind: 'upload' };
  const postMessage = (message: unknown) => {
    const call = message as Call;
    calls.push(call);
    const result = answers[call.method];
    if (result) queueMicrotask(() => reply(call, { ok: true, result }));
  };
  window.webkit = { messageHandlers: { orvexMeetingSheet: { postMessage } } };
});
afterEach(() => vi.useRealTimers());

const idle = { task: null, sheets: 1, acceptedRevision: 0 };
const taken = { ...idle, task: { id: 1, phase: 'accepted', error: null } };
const sent = (method: string) => calls.filter((call) => call.method === method);
const phaseOf = (store: ReturnType<typeof createSheetUploadStore>) => store.getSnapshot().task?.phase;

it.each([
  [262_144, [349_528]],
  [262_145, [349_528, 4]],
])('hands over %i bytes in pieces', async (size, lengths) => {
  const store = createSheetUploadStore();
  const ended = store.start({ file: new File([new Uint8Array(size)], 'a.wav') });
  await vi.waitFor(() => expect(sent('file-end')).toHaveLength(1));
  expect(sent('file-chunk').map(({ payload }) => payload.base64?.length)).toEqual(lengths);
  // What comes of the file waits until the phone has let go of it.
  say('snapshot', { snapshot: taken });
  expect([phaseOf(store), store.isHandoffPending()]).toEqual(['preparing', true]);
  reply(sent('file-end')[0], { ok: true, result: {} });
  await ended;
  expect([phaseOf(store), store.isHandoffPending()]).toEqual(['accepted', false]);
  store.dispose();
});

it('says why a file didn’t arrive, and has the phone forget it', async () => {
  const store = createSheetUploadStore();
  answers['file-chunk'] = undefined;
  const ended = store.start({ file: new File(['abc'], 'a.wav') });
  await vi.waitFor(() => expect(sent('file-chunk')).toHaveLength(1));
  reply(sent('file-chunk')[0], { ok: false, error: { message: '空间不足' } });
  await ended;
  expect(store.getSnapshot().task).toMatchObject({ phase: 'failed', error: { message: '空间不足' } });
  expect(sent('file-abort')).toHaveLength(1);
  store.dispose();
});

it('ends what is under way with the sheet', async () => {
  const store = createSheetUploadStore();
  const call = callMeetingSheetRpc('cancel');
  store.dispose();
  await expect(call).rejects.toThrow('会议面板已关闭');
});

it.each([
  ['cancel', 30_000],
  ['create-ai', 120_000],
])('waits for "%s" no longer than %i ms', async (method, limit) => {
  vi.useFakeTimers();
  const failed = vi.fn();
  callMeetingSheetRpc(method).catch(failed);
  say('reply', { requestId: 'another', rpcId: calls[0].rpcId, ok: true });
  await vi.advanceTimersByTimeAsync(limit - 1);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalledWith(new Error('会议操作超时，请稍后重试'));
});
