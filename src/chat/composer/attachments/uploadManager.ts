import { MAX_FILE_BYTES } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { watchAccount } from '~/app/net/accountScope';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import type { A2AState } from '~/chat/engine/store/A2AState';
import {
  attachmentRecord,
  type AttachmentRecord,
  type AttachmentTask,
  type ChatAttachment,
} from '~/chat/engine/conversation/ChatAttachment';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';
import { MAX_MESSAGE_ATTACHMENTS } from '~/chat/engine/conversation/questionAttachments';
import { translate } from '~/i18n/translate';
import { attachmentKey, attachmentsOf, publishAttachments } from './attachmentsOf';
import { uploadedAttachment } from './uploadedAttachment';

/** How soon a new session ends the uploads of the old one. */
const WATCH_MS = 250;

/** Names the conversation and the partner for whom files are attached. */
export const uploadOwnerKey = ({ contextId, activeSubAgent, qaContextInfo }: A2AState): string =>
  JSON.stringify([contextId ?? '', activeSubAgent ?? '', qaContextInfo?.agentId ?? '']);

/** A creative that is attached by its address: `read` gives the file in place of an empty one with its name. */
interface AttachedPage {
  pageUrl: string;
  read: (signal: AbortSignal) => Promise<File>;
}

interface UploadTask {
  /** The `localTaskId` of its attachment. */
  id: string;
  file: File;
  page?: AttachedPage;
  owner: string;
  session: string;
  controller: AbortController;
}

interface UploadManager {
  /** False when there is nothing to upload or too much; else true, once every file has come to its end. */
  start: (files: Iterable<File>, page?: AttachedPage) => Promise<boolean>;
  /** Ends one upload, or all. The attachment itself is the caller's to remove. */
  cancel: (localTaskId?: string) => void;
}

const uploading = ({ name, size, type }: File): AttachmentRecord => ({
  name,
  fileName: name,
  size,
  type,
  uploadTransport: 'aggregation',
});

function failureText({ file, page }: UploadTask): string {
  if (page) return translate('linkRemakeAttachmentFailed');
  return translate(file.size > MAX_FILE_BYTES ? 'ChatUploadFileTooLarge' : 'FileUploadFailed');
}

const isFailed = (entry: ChatAttachment): entry is AttachmentTask => 'error' in entry && !!entry.error;

let startedFiles = 0;

function createUploadManager(store: ConversationStore): UploadManager {
  const tasks = new Map<string, UploadTask>();
  let stopWatching: (() => void) | undefined;
  const readState = () => store.getState().a2a;

  const isListed = ({ id }: UploadTask) =>
    attachmentsOf(readState()).some((one) => attachmentKey(one) === id);
  const hasOwner = (task: UploadTask) => uploadOwnerKey(readState()) === task.owner && isListed(task);
  const isWanted = (task: UploadTask) =>
    !task.controller.signal.aborted && hasOwner(task) && resolveSessionId() === task.session;

  function abortUnless(isStillWanted: (task: UploadTask) => boolean): void {
    for (const task of tasks.values()) if (!isStillWanted(task)) task.controller.abort();
  }

  /** The store changes often, and asking the host for the session blocks the page: only the watcher does. */
  function watch(): void {
    if (stopWatching) return;
    const unsubscribe = store.subscribe(() => abortUnless(hasOwner));
    const unwatch = watchAccount(() => abortUnless(isWanted), { everyMs: WATCH_MS });
    stopWatching = () => {
      unsubscribe();
      unwatch();
      stopWatching = undefined;
    };
  }

  function update({ id }: UploadTask, change: AttachmentTask): void {
    const files = attachmentsOf(readState());
    const present = files.find((one) => attachmentKey(one) === id) as AttachmentTask | undefined;
    const names = Object.keys(change) as (keyof AttachmentTask)[];
    if (!present || names.every((name) => present[name] === change[name])) return;
    publishAttachments(
      store,
      files.map((one) => (one === present ? { ...one, ...change } : one)),
    );
  }

  async function upload(task: UploadTask): Promise<void> {
    const { file, page, controller } = task;
    const assertActive = () => {
      if (isWanted(task)) return;
      controller.abort();
      throw new DOMException('Upload canceled', 'AbortError');
    };
    try {
      const { uploadFile } = await import('./uploadFile');
      const result = await uploadFile((await page?.read(controller.signal)) ?? file, {
        signal: controller.signal,
        assertActive,
        onProgress: (progress) => update(task, progress),
      });
      assertActive();
      const done = { loading: false, error: false, fulfilled: true, status: 'finish', percent: 100 } as const;
      update(task, { ...done, file: uploadedAttachment(result) });
    } catch (error) {
      if (!controller.signal.aborted) console.warn('[upload]', error);
      // Also after an abort: an attachment that is still listed would keep the question from being sent.
      update(task, {
        loading: false,
        error: true,
        fulfilled: false,
        status: 'error',
        file: { ...uploading(file), errorMessage: failureText(task) },
      });
    } finally {
      tasks.delete(task.id);
      if (!tasks.size) stopWatching?.();
    }
  }

  function newTask(file: File, page?: AttachedPage): UploadTask {
    startedFiles += 1;
    return {
      id: `H5_${newId()}_${startedFiles}`,
      file,
      page,
      owner: uploadOwnerKey(readState()),
      session: resolveSessionId(),
      controller: new AbortController(),
    };
  }

  async function start(picked: Iterable<File>, page?: AttachedPage): Promise<boolean> {
    const files = Array.from(picked);
    const current = attachmentsOf(readState());
    // Choosing a failed file again is how the user retries it.
    const isRetried = (entry: ChatAttachment) => {
      const { fileName, size } = attachmentRecord(entry);
      return isFailed(entry) && files.some((file) => file.name === fileName && file.size === size);
    };
    const kept = current.filter((entry) => !isRetried(entry));
    if (!files.length || kept.length + files.length > MAX_MESSAGE_ATTACHMENTS) return false;

    const added = files.map((file) => newTask(file, page));
    for (const task of added) tasks.set(task.id, task);
    const fresh = { loading: true, error: false, fulfilled: false, status: 'preparing', percent: 0 } as const;
    publishAttachments(store, [
      ...kept,
      ...added.map(({ id, file }) => ({
        localTaskId: id,
        file: uploading(file),
        ...fresh,
        ...(page && { pageUrl: page.pageUrl }),
      })),
    ]);
    watch();
    for (const task of added) await upload(task);
    return true;
  }

  return {
    start,
    cancel: (id) => abortUnless((task) => id !== undefined && task.id !== id),
  };
}

const managers = new WeakMap<ConversationStore, UploadManager>();

/** The one manager of a store's attachments. */
export function uploadManager(store: ConversationStore): UploadManager {
  const manager = managers.get(store) ?? createUploadManager(store);
  managers.set(store, manager);
  return manager;
}
