import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import {
  isOutcomeUnknown,
  isUploadTaskActive,
  type MeetingUploadStore,
  type MeetingUploadTask,
} from './createMeetingUploadStore';
import { isAudioFile, isRecordingFile } from './isRecordingFile';
import { useMeetingUploadSnapshot } from './meetingUploadStore';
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

interface Picked {
  file: File;
  isRecorded: boolean;
}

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
  const [picked, setPicked] = useState<Picked>();
  /** The upload of which the user has said once that he won't follow it any more. */
  const [armedId, setArmedId] = useState<MeetingUploadTask['id']>();
  const player = useRef<HTMLAudioElement>(null);

  const take = (file: File, isRecorded: boolean) => {
    setPicked({ file, isRecorded });
    void taskStore.dismiss();
  };
  const recorder = useInAppRecorder((file) => take(file, true));

  const choose = (chosen: File) => {
    if (recorder.busy) return;
    if (!isRecordingFile(chosen) || !isAudioFile(chosen)) {
      uploadToast(t('meeting.upload.invalidAudio'));
      return;
    }
    recorder.clearError();
    take(chosen, false);
  };

  const { isPicking, pickInPhone } = useFilePickerInPhone(choose, { enabled: !hosted });

  const isActive = isUploadTaskActive(task);
  const isUnknown = isOutcomeUnknown(task);
  const isAccepted = task?.phase === 'accepted';
  const isArmed = isUnknown && armedId === task?.id;
  const file = task?.file ?? picked?.file;
  const isLocked = isActive || isUnknown || isAccepted || recorder.busy || isPicking;
  const canRetry = !file && !!task?.retryable && !!taskStore.retry;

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
    shown: task?.fileName ? { name: task.fileName, size: task.fileSize } : picked?.file,
    isRecorded: !!picked?.isRecorded,
    /** It would be lost with the sheet. */
    hasUnsentRecording:
      recorder.state === 'recording' || recorder.state === 'stopping' || (!!picked?.isRecorded && !task),
    previewUrl: usePreviewUrl(file && isAudioFile(file) ? file : undefined),
    isActive,
    isUnknown,
    isAccepted,
    isArmed,
    isLocked,
    canStart: !isLocked && (file ? isRecordingFile(file) : canRetry),

    isPicking,
    choose,
    pickInPhone,
    toggleRecording: () => {
      player.current?.pause();
      void (recorder.state === 'recording' ? recorder.stop() : recorder.start());
    },
    start: () => {
      if (recorder.busy) return;
      player.current?.pause();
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
      }
    },
    keepTracking: () => setArmedId(undefined),
    /** Nothing more is heard or recorded. */
    leave: () => {
      recorder.cancel();
      player.current?.pause();
    },
  };
}

export type RecordingUpload = ReturnType<typeof useRecordingUpload>;
