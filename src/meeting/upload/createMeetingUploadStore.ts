import type { MeetingUploadResult, RecordingUploadOptions } from './uploadRecording';

export type MeetingUploadPhase =
  'preparing' | 'uploading' | 'notifying' | 'accepted' | 'failed' | 'cancelled';

/** A `MeetingVodError`, or what another page knows of one. */
interface UploadFailure {
  message: string;
  code?: string;
  /** The meeting may exist all the same. */
  outcomeUnknown?: boolean;
}

export interface MeetingUploadTask {
  /** A text for a file that is still on its way to the page that uploads it. */
  id: number | string;
  /** There as long as the upload can be started again. */
  file: File | null;
  fileName: string;
  fileSize: number;
  language: string;
  phase: MeetingUploadPhase;
  phaseStartedAt: number;
  /** Whole percent. */
  progress: number;
  error: UploadFailure | null;
  result: MeetingUploadResult | null;
  /** In the phone's sheet: the page that owns it still has the file. */
  retryable?: boolean;
}

/** Another object after every change, and only then. */
export interface MeetingUploadSnapshot {
  task: MeetingUploadTask | null;
  /** How many upload sheets are open. */
  sheets: number;
  /** Grows with each recording that was taken. */
  acceptedRevision: number;
  /** False until the phone's sheet has heard from the page that owns it. */
  initialized?: boolean;
}

type Answer = boolean | Promise<boolean>;

/** What the upload sheet works with: on the page, or inside a sheet of the phone's own. */
export interface MeetingUploadStore {
  getSnapshot: () => MeetingUploadSnapshot;
  subscribe: (listener: () => void) => () => void;
  syncSession: () => void;
  attachSheet: () => () => void;
  start: (upload: { file?: File | null; language?: string }) => Promise<void>;
  cancel: () => Answer;
  dismiss: () => Answer;
  acknowledgeUnknown: (id: MeetingUploadTask['id']) => Answer;
  retry?: (options: { language: string }) => unknown;
  isHandoffPending?: () => boolean;
  dispose?: () => void;
}

interface StoreOptions {
  upload: (options: RecordingUploadOptions) => Promise<MeetingUploadResult>;
  /** Whose the uploads are. */
  getSession?: () => string;
  onAccepted?: (result: MeetingUploadResult) => void;
}

const ACTIVE: readonly MeetingUploadPhase[] = ['preparing', 'uploading', 'notifying'];

type MaybeTask = Pick<MeetingUploadTask, 'phase' | 'error'> | null | undefined;

export const isUploadTaskActive = (task: MaybeTask): boolean => !!task && ACTIVE.includes(task.phase);

/** The recording may have become a meeting: it mustn't be sent again without a look at the records. */
export const isOutcomeUnknown = (task: MaybeTask): boolean => !!task?.error?.outcomeUnknown;

/** Holds the one upload of a page, whatever screen is open, until its outcome was seen. */
export function createMeetingUploadStore({
  upload,
  getSession = () => '',
  onAccepted,
}: StoreOptions): MeetingUploadStore & { cancel: () => boolean; dismiss: () => boolean } {
  const listeners = new Set<() => void>();
  let snapshot: MeetingUploadSnapshot = { task: null, sheets: 0, acceptedRevision: 0 };
  let running: AbortController | undefined;
  let lastId = 0;
  let session = getSession();

  function change(values: Partial<MeetingUploadSnapshot>): void {
    snapshot = { ...snapshot, ...values };
    for (const listener of listeners) listener();
  }

  const changeTask = (values: Partial<MeetingUploadTask>) =>
    change({ task: snapshot.task && { ...snapshot.task, ...values } });

  function takeRunning(): AbortController | undefined {
    const taken = running;
    running = undefined;
    return taken;
  }

  function syncSession(): void {
    const now = getSession();
    if (now === session) return;
    session = now;
    const stopped = takeRunning();
    change({ task: null, acceptedRevision: 0 });
    stopped?.abort();
  }

  /** The task of a run, as long as nothing has ended or replaced it. */
  function liveTask(id: number): MeetingUploadTask | undefined {
    syncSession();
    const { task } = snapshot;
    return task?.id === id && isUploadTaskActive(task) ? task : undefined;
  }

  async function start({
    file,
    language = 'zh-CN',
  }: {
    file?: File | null;
    language?: string;
  }): Promise<void> {
    syncSession();
    const { task } = snapshot;
    if (!file || isUploadTaskActive(task) || isOutcomeUnknown(task) || task?.phase === 'accepted') return;
    lastId += 1;
    const id = lastId;
    const controller = new AbortController();
    running = controller;
    change({
      task: {
        id,
        file,
        fileName: file.name,
        fileSize: file.size,
        language,
        phase: 'preparing',
        phaseStartedAt: Date.now(),
        progress: 0,
        error: null,
        result: null,
      },
    });
    try {
      const result = await upload({
        file,
        language,
        signal: controller.signal,
        onPhase: (phase) => {
          const live = liveTask(id);
          if (live && live.phase !== phase) changeTask({ phase, phaseStartedAt: Date.now() });
        },
        onProgress: (fraction) => {
          const progress = Math.round(100 * Math.min(1, Math.max(0, fraction)));
          // Asking whose it is costs a call to the phone: once for each percent.
          if (!Number.isFinite(progress) || progress === snapshot.task?.progress) return;
          if (liveTask(id)?.phase === 'uploading') changeTask({ progress });
        },
      });
      if (result?.accepted !== true) throw new Error('上传未返回受理结果');
      if (!liveTask(id)) return;
      running = undefined;
      try {
        onAccepted?.(result);
      } catch (error) {
        console.warn('Unable to invalidate upload records', error);
      }
      change({
        task: { ...snapshot.task!, phase: 'accepted', file: null, result },
        acceptedRevision: snapshot.acceptedRevision + 1,
      });
    } catch (error) {
      if (!liveTask(id)) return;
      running = undefined;
      const isCancelled = Object(error).cancelled === true;
      changeTask({
        phase: isCancelled ? 'cancelled' : 'failed',
        error: isCancelled ? null : (error as Error),
      });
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
    syncSession,
    attachSheet: () => {
      change({ sheets: snapshot.sheets + 1 });
      return () => change({ sheets: Math.max(0, snapshot.sheets - 1) });
    },
    start,
    cancel: () => {
      syncSession();
      const phase = snapshot.task?.phase;
      if (phase !== 'preparing' && phase !== 'uploading') return false;
      const stopped = takeRunning();
      changeTask({ phase: 'cancelled', error: null });
      stopped?.abort();
      return true;
    },
    dismiss: () => {
      if (isUploadTaskActive(snapshot.task) || isOutcomeUnknown(snapshot.task)) return false;
      change({ task: null });
      return true;
    },
    acknowledgeUnknown: (id) => {
      syncSession();
      const { task } = snapshot;
      if (task?.id !== id || task.phase !== 'failed' || !isOutcomeUnknown(task)) return false;
      change({ task: null });
      return true;
    },
  };
}
