import { newStamp } from '~/app/base/records/newStamp';
import { type Fields, recordOf } from '~/app/base/records/read';
import { readDataUrl } from '~/app/base/records/readDataUrl';
import { getMeetingSheetContext } from '../../getMeetingSheetContext';
import type {
  MeetingUploadSnapshot,
  MeetingUploadStore,
  MeetingUploadTask,
} from '../../upload/createMeetingUploadStore';
import { callMeetingSheetRpc, endMeetingSheetCalls } from './callMeetingSheetRpc';

/** What one message carries of a file. */
const CHUNK_BYTES = 262_144;
const SNAPSHOT_EVENT = 'orvex:meeting-sheet-snapshot';

async function readBase64(slice: Blob): Promise<string> {
  const address = await readDataUrl(slice).catch((error: unknown) => {
    throw new Error(String(recordOf(error).message || '无法读取录音文件'), { cause: error });
  });
  return address.slice(address.indexOf(',') + 1);
}

const failureOf = (error: unknown) => (error instanceof Error ? error : new Error(String(error)));

/**
 * The upload as a sheet of the phone's own sees it: the page that has asked for the sheet does the work, gets the file
 * in pieces, and tells how it stands.
 */
export function createSheetUploadStore(): Required<MeetingUploadStore> {
  const requestId = getMeetingSheetContext()?.requestId;
  const listeners = new Set<() => void>();
  let snapshot: MeetingUploadSnapshot = { task: null, sheets: 1, acceptedRevision: 0, initialized: false };
  let isDisposed = false;
  let isHandingOver = false;
  /** The page was done with the file before the phone has said that it has arrived. */
  let early: MeetingUploadSnapshot | undefined;

  function apply(next: MeetingUploadSnapshot): void {
    if (isDisposed) return;
    snapshot = { ...next, initialized: true };
    for (const listener of listeners) listener();
  }
  const showTask = (task: MeetingUploadTask | null) => apply({ ...snapshot, task });

  function take(value: unknown): void {
    const next = value as MeetingUploadSnapshot | undefined;
    // What the page said before it had the file says nothing of it.
    if (!next || (isHandingOver && !next.task)) return;
    if (isHandingOver && next.task?.phase === 'accepted') early = next;
    else apply(next);
  }

  const hear = (event: Event) => {
    const detail = recordOf((event as CustomEvent<unknown>).detail);
    if (detail.requestId === requestId) take(detail.snapshot);
  };
  window.addEventListener(SNAPSHOT_EVENT, hear);

  const newTask = (values: Partial<MeetingUploadTask>): MeetingUploadTask => ({
    id: 'connection',
    file: null,
    fileName: '',
    fileSize: 0,
    language: 'zh-CN',
    phase: 'preparing',
    phaseStartedAt: Date.now(),
    progress: 0,
    error: null,
    result: null,
    ...values,
  });

  callMeetingSheetRpc('snapshot').then(
    (reply) => take(recordOf(reply).snapshot),
    (error: unknown) => showTask(newTask({ phase: 'failed', error: failureOf(error) })),
  );

  async function ask(method: string, payload?: Fields): Promise<boolean> {
    try {
      const { changed = true, snapshot: next } = recordOf(await callMeetingSheetRpc(method, payload));
      take(next);
      return changed === true;
    } catch (error) {
      const { task } = snapshot;
      const { message } = failureOf(error);
      if (task) showTask({ ...task, error: { message, outcomeUnknown: task.error?.outcomeUnknown } });
      return false;
    }
  }

  async function handOver(file: File, transferId: string, language: string): Promise<void> {
    const { name, type, size } = file;
    await callMeetingSheetRpc('file-begin', { transferId, name, type, size, language });
    for (let index = 0; index * CHUNK_BYTES < size; index += 1) {
      if (isDisposed) throw new Error('会议面板已关闭');
      const begin = index * CHUNK_BYTES;
      const base64 = await readBase64(file.slice(begin, begin + CHUNK_BYTES));
      await callMeetingSheetRpc('file-chunk', { transferId, index, base64 });
    }
    take(recordOf(await callMeetingSheetRpc('file-end', { transferId })).snapshot);
  }

  async function start({ file, language = 'zh-CN' }: Parameters<MeetingUploadStore['start']>[0]) {
    if (isHandingOver || !file || isDisposed) return;
    isHandingOver = true;
    const transferId = newStamp();
    const sent = newTask({ id: transferId, file, fileName: file.name, fileSize: file.size, language });
    showTask(sent);
    try {
      await handOver(file, transferId, language);
    } catch (error) {
      callMeetingSheetRpc('file-abort', { transferId }).catch(() => undefined);
      showTask({ ...(snapshot.task ?? sent), phase: 'failed', error: failureOf(error) });
    } finally {
      isHandingOver = false;
      if (early) apply(early);
      early = undefined;
    }
  }

  return {
    getSnapshot: () => snapshot,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    // Both are the other page's business.
    syncSession: () => undefined,
    attachSheet: () => () => undefined,
    start,
    cancel: () => ask('cancel'),
    dismiss: () => ask('dismiss'),
    acknowledgeUnknown: (taskId) => ask('acknowledge-unknown', { taskId }),
    retry: (options) => ask('retry', options),
    isHandoffPending: () => isHandingOver,
    dispose: () => {
      isDisposed = true;
      listeners.clear();
      window.removeEventListener(SNAPSHOT_EVENT, hear);
      if (requestId) endMeetingSheetCalls(requestId);
    },
  };
}
