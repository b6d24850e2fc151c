import { newStamp } from '~/app/base/records/newStamp';
import { type Fields, recordOf } from '~/app/base/records/read';
import { getMeetingSheetContext } from '../../getMeetingSheetContext';
import { asText } from '../../records/rowValues';
import { postMeetingSheetAction } from './postMeetingSheetAction';

interface PendingCall {
  requestId: string;
  resolve: (result: unknown) => void;
  reject: (error: unknown) => void;
  timer: ReturnType<typeof setTimeout>;
}

const LIMIT_MS = 30_000;
/** The service may have to look the meeting up first. */
const CREATION_LIMIT_MS = 120_000;
const REPLY_EVENT = 'orvex:meeting-sheet-reply';

/** By `rpcId`. */
const pending = new Map<string, PendingCall>();

/** A call ends once. */
function end(rpcId: string): PendingCall | undefined {
  const call = pending.get(rpcId);
  pending.delete(rpcId);
  clearTimeout(call?.timer);
  if (!pending.size) window.removeEventListener(REPLY_EVENT, hearReply);
  return call;
}

function hearReply(event: Event): void {
  const { requestId, rpcId, ok, result, error } = recordOf((event as CustomEvent<unknown>).detail);
  const id = asText(rpcId);
  if (!pending.has(id) || pending.get(id)?.requestId !== requestId) return;
  const call = end(id);
  if (ok === true) call?.resolve(result);
  else call?.reject(new Error(asText(recordOf(error).message) || asText(error) || '会议操作失败'));
}

/** Has the page do something that has asked the phone for this sheet. */
export function callMeetingSheetRpc(method: string, payload: Fields = {}): Promise<unknown> {
  const context = getMeetingSheetContext();
  if (!context) return Promise.reject(new Error('会议面板已失效'));
  return new Promise((resolve, reject) => {
    const rpcId = newStamp();
    const fail = (error: unknown) => end(rpcId)?.reject(error);
    const timer = setTimeout(
      () => fail(new Error('会议操作超时，请稍后重试')),
      method === 'create-ai' ? CREATION_LIMIT_MS : LIMIT_MS,
    );
    if (!pending.size) window.addEventListener(REPLY_EVENT, hearReply);
    pending.set(rpcId, { requestId: context.requestId, resolve, reject, timer });
    try {
      if (!postMeetingSheetAction('rpc', { rpcId, method, payload })) fail(new Error('会议面板不可用'));
    } catch (error) {
      fail(error);
    }
  });
}

/** Nobody waits for them any more. */
export function endMeetingSheetCalls(requestId: string): void {
  for (const [rpcId, call] of pending) {
    if (call.requestId === requestId) end(rpcId)?.reject(new Error('会议面板已关闭'));
  }
}
