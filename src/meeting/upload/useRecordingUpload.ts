import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { watchAccount } from '~/app/net/accountScope';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import {
  isOutcomeUnknown,
  isUploadTaskActive,
  type MeetingUploadStore,
  type MeetingUploadTask,
} from './createMeetingUploadStore';
import { isAudioFile, isRecordingFile } from './isRecordingFile';
import { useMeetingUploadSnapshot } from './meetingUploadStore';
import { dropRecording, findRecording, uncertainRecording } from './recorder/keptRecording';
import { useInAppRecorder } from './recorder/useInAppRecorder';
import { useFilePickerInPhone } from './useFilePickerInPhone';
import type { MeetingUploadResult } from './uploadRecording';

interface RecordingUploadOptions {
  language: string;
  taskStore: MeetingUploadStore;
  /** A sheet of the phone's own has none of its pickers. */
  hosted?: boolean;
  onAccepted?: (result: MeetingUploadResult | null) => void;
}

/** Recorded on this device and nowhere else: one that is dropped is lost. */
const recordings = new WeakSet<File>();

export const uploadToast = (text: string): void => void showToast(text, { duration: 1500 });

/** An address for what the user may listen to before he sends it. */
function usePreviewUrl(file: File | undefined): string | undefined {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    if (!file) return undefined;
    const address = URL.createObjectURL(file);
    setUrl(address);
    return () => {
      setUrl(undefined);
      URL.revokeObjectURL(address);
    };
  }, [file]);
  return url;
}

/** What the upload sheet knows and does: the file that was chosen or recorded, and the upload of the page. */
export function useRecordingUpload({ language, taskStore, hosted, onAccepted }: RecordingUploadOptions) {
  const { t } = useTranslation();
  const { task, initialized = true } = useMeetingUploadSnapshot(taskStore);
  const [picked, setPicked] = useState<File>();
  /** The upload of which the user has said once that he won't follow it any more. */
  const [armedId, setArmedId] = useState<MeetingUploadTask['id']>();
  const player = useRef<HTMLAudioElement>(null);

  const take = (taken: File) => {
    setPicked(taken);
    void taskStore.dismiss();
  };
  const recorder = useInAppRecorder((recording) => {
    recordings.add(recording);
    take(recording);
  });

  /** An hour's meeting that is nowhere else goes only when that is meant. */
  const mayReplace = async (title: string) =>
    (!isRecorded && !canRetry) ||
    confirm({ title, content: t('meeting.upload.replaceHint'), isDangerous: true });

  const choose = async (chosen: File) => {
    if (recorder.busy) return;
    if (!isRecordingFile(chosen) || !isAudioFile(chosen)) {
      uploadToast(t('meeting.upload.invalidAudio'));
      return;
    }
    if (!(await mayReplace(t('meeting.upload.select')))) return;
    if (isRecorded) void dropRecording();
    recorder.clearError();
    take(chosen);
  };

  const { isPicking, endPicking, pickInPhone } = useFilePickerInPhone(choose, { enabled: !hosted });

  const isActive = isUploadTaskActive(task);
  const isUnknown = isOutcomeUnknown(task);
  const isAccepted = task?.phase === 'accepted';
  const isArmed = isUnknown && armedId === task?.id;
  const file = task?.file ?? picked;
  const isRecorded = !!file && recordings.has(file);
  const isLocked = isActive || isUnknown || isAccepted || recorder.busy;
  const canRetry = !file && !!task?.retryable && !!taskStore.retry;

  // Also what a recorder has left that broke off.
  const isEmpty = initialized && !task && !picked && !recorder.busy;
  useEffect(() => {
    if (!isEmpty) return undefined;
    const offerKept = async () => {
      const kept = await findRecording();
      if (!kept) return;
      recordings.add(kept);
      setPicked((now) => now ?? kept);
    };
    void offerKept();
    // Some phones tell only after a while who is there.
    return watchAccount((change) => change === 'name' && void offerKept(), { everyMs: 1000 });
  }, [isEmpty]);

  const tellAccepted = useEffectEvent(() => onAccepted?.(task?.result ?? null));
  const reportedId = useRef<MeetingUploadTask['id'] | null>(undefined);
  const acceptedId = isAccepted ? task.id : null;
  useEffect(() => {
    if (!initialized) return;
    // What was taken before the sheet opened is no news.
    const isNews =
      reportedId.current !== undefined && acceptedId !== null && acceptedId !== reportedId.current;
    reportedId.current = acceptedId ?? reportedId.current ?? null;
    if (isNews) tellAccepted();
  }, [initialized, acceptedId]);

  useEffect(() => taskStore.attachSheet(), [taskStore]);

  const hasUnsentRecording =
    recorder.state === 'recording' || recorder.state === 'stopping' || (isRecorded && !task);

  const forget = () => {
    setPicked(undefined);
    setArmedId(undefined);
    recorder.clearError();
  };

  return {
    task,
    recorder,
    player,
    file,
    // A task that only says that nobody answers has no file.
    shown: task?.fileName ? { name: task.fileName, size: task.fileSize } : picked,
    isRecorded,
    /** It would be lost with the sheet. */
    hasUnsentRecording,
    previewUrl: usePreviewUrl(file && isAudioFile(file) ? file : undefined),
    isActive,
    isUnknown,
    isAccepted,
    isArmed,
    isLocked,
    canStart: !isLocked && !isPicking && (file ? isRecordingFile(file) : canRetry),

    isPicking,
    choose,
    pickInPhone,
    toggleRecording: async () => {
      player.current?.pause();
      if (recorder.state === 'recording') await recorder.stop();
      else if (await mayReplace(t('meeting.upload.recordAgain'))) {
        endPicking();
        await recorder.start();
      }
    },
    start: async () => {
      if (recorder.busy) return;
      player.current?.pause();
      const title = t('meeting.upload.start');
      const mayBeThere = isRecorded && file.name === uncertainRecording.peek();
      if (mayBeThere && !(await confirm({ title, content: t('meeting.upload.unknown') }))) return;
      if (file) void taskStore.start({ file, language });
      else if (canRetry) void taskStore.retry?.({ language });
    },
    startAnew: () => {
      void taskStore.dismiss();
      forget();
    },
    /** Takes two taps, since the same recording could be sent a second time afterwards. */
    endTracking: async () => {
      if (!task) return;
      if (!isArmed) setArmedId(task.id);
      else if (await taskStore.acknowledgeUnknown(task.id)) {
        player.current?.pause();
        forget();
        // It may not have arrived.
        if (isRecorded) setPicked(file);
      }
    },
    keepTracking: () => setArmedId(undefined),
    /** Nothing more is heard or recorded. */
    leave: () => {
      recorder.cancel();
      if (hasUnsentRecording) void dropRecording();
      player.current?.pause();
    },
  };
}

export type RecordingUpload = ReturnType<typeof useRecordingUpload>;
