import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import type { MeetingUploadStore } from './createMeetingUploadStore';
import './RecordingUploadFooter.css';
import type { RecordingUpload } from './useRecordingUpload';

interface RecordingUploadFooterProps {
  upload: RecordingUpload;
  taskStore: MeetingUploadStore;
  onClose: () => void;
}

/** What can be done about a recording now: on the left to leave it, on the right to go on. */
export function RecordingUploadFooter({ upload, taskStore, onClose }: RecordingUploadFooterProps) {
  const { t } = useTranslation();
  const { task, isUnknown, isAccepted, isArmed, canStart } = upload;
  const phase = task?.phase;
  const isStoppable = phase === 'preparing' || phase === 'uploading';

  const leftLabel = () => {
    if (isArmed) return t('meeting.upload.continueChecking');
    if (isStoppable) return t('meeting.upload.cancelTask');
    return t(phase === 'notifying' ? 'meeting.upload.minimize' : 'meeting.upload.cancel');
  };
  const goBack = () => {
    if (isArmed) return upload.keepTracking();
    // A file on its way to another page can't be called back: the sheet says so when it is to close.
    if (!taskStore.isHandoffPending?.()) {
      if (isStoppable) void taskStore.cancel();
      // The dock keeps what was recorded here, to be sent later. A sheet of the phone's own can't tell without the file.
      else if (phase === 'failed' && !isUnknown && upload.file && !upload.isRecorded)
        void taskStore.dismiss();
    }
    return onClose();
  };

  const actionKeys: Partial<Record<string, string>> = {
    preparing: 'meeting.upload.preparingAction',
    uploading: 'meeting.upload.uploadingAction',
    notifying: 'meeting.upload.notifyingAction',
  };
  const main = () => {
    if (isAccepted) return { label: t('meeting.upload.newUpload'), act: upload.startAnew };
    if (isUnknown) {
      const label = t(isArmed ? 'meeting.upload.confirmEndTracking' : 'meeting.upload.endTracking');
      return { label, act: () => void upload.endTracking() };
    }
    const key = actionKeys[phase ?? ''] ?? 'meeting.upload.start';
    return {
      label: t(key, { percent: task?.progress }),
      act: upload.start,
      isDisabled: !canStart,
    };
  };
  const { label, act, isDisabled } = main();
  return (
    <footer className="recording-upload__footer">
      <Button onClick={goBack}>{leftLabel()}</Button>
      <Button kind={isArmed ? 'dangerous' : 'filled'} disabled={isDisabled} onClick={act}>
        {label}
      </Button>
    </footer>
  );
}
