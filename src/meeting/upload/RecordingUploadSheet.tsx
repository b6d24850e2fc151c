import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Tabs } from '~/ui/controls/Tabs';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import type { Meeting } from '../records/Meeting';
import { MeetingSheetFrame } from '../sheet/MeetingSheetFrame';
import { type MeetingFormProps, useSheetClosing } from '../sheet/useSheetClosing';
import type { MeetingUploadStore } from './createMeetingUploadStore';
import { LinkTranscriptionForm } from './LinkTranscriptionForm';
import { meetingUploadStore } from './meetingUploadStore';
import { useNativeMask } from './recorder/useNativeMask';
import { RecordingUploadFooter } from './RecordingUploadFooter';
import { RecordingUploadPanel } from './RecordingUploadPanel';
import './RecordingUploadSheet.css';
import type { MeetingUploadResult } from './uploadRecording';
import { uploadToast, useRecordingUpload } from './useRecordingUpload';

interface RecordingUploadSheetProps extends MeetingFormProps {
  language?: string;
  /** A recording was taken while the sheet was open, which closes then. Without this it says so and stays. */
  onAccepted?: (result: MeetingUploadResult | null) => void;
  /** A link is being written down. `isCurrent` says no once its user has left the sheet. */
  onCreated?: (meeting: Meeting, isCurrent: () => boolean) => void;
  onViewRecords?: () => void;
  onViewLinks?: () => void;
  /** Without links. */
  uploadOnly?: boolean;
  taskStore?: MeetingUploadStore;
}

type Mode = 'upload' | 'url';

const DOUBLE_TAP_MS = 500;
const WARNING_MS = 5000;

/** Takes a recording from the device or the microphone and sends it, or a link whose film is written down. */
export function RecordingUploadSheet(props: RecordingUploadSheetProps) {
  const owner = useOwnerKey();
  const [first] = useState(owner);
  const close = useEffectEvent(props.onClose);
  // What one user has chosen or recorded is none of the next one's.
  useEffect(() => {
    if (owner !== first) close();
  }, [owner, first]);
  return owner === first && <OwnSheet {...props} />;
}

function OwnSheet({
  language = 'zh-CN',
  onAccepted,
  onCreated,
  onViewRecords,
  onViewLinks,
  uploadOnly = false,
  taskStore = meetingUploadStore,
  ...form
}: RecordingUploadSheetProps) {
  const { t } = useTranslation();
  const [mode, setMode] = useState<Mode>('upload');
  const [isCreating, setIsCreating] = useState(false);
  const upload = useRecordingUpload({
    language,
    taskStore,
    hosted: form.hosted,
    onAccepted: (result) => {
      if (!onAccepted) return;
      onAccepted(result);
      requestClose();
    },
  });
  const warnedAt = useRef(Number.NEGATIVE_INFINITY);
  const { requestClose, frame } = useSheetClosing(form, () => {
    const reason = taskStore.isHandoffPending?.()
      ? t('meeting.upload.preparing')
      : isCreating && t('meeting.create.creating');
    if (reason) {
      uploadToast(reason);
      return false;
    }
    // An hour may be lost by a tap beside the sheet: only one that follows the warning is meant.
    const sinceWarning = performance.now() - warnedAt.current;
    if (upload.hasUnsentRecording && (sinceWarning < DOUBLE_TAP_MS || sinceWarning > WARNING_MS)) {
      warnedAt.current = performance.now();
      void showToast(t('meeting.upload.recordLimit'), { duration: WARNING_MS });
      return false;
    }
    upload.leave();
    return true;
  });
  useNativeMask(requestClose, { enabled: !form.hosted });

  const tabs = [
    { id: 'upload', label: t('meeting.upload.title') },
    { id: 'url', label: t('meeting.create.urlTitle') },
  ] as const;
  const title = tabs.find(({ id }) => id === mode)!.label;
  const isBusy = upload.isActive || upload.recorder.busy || isCreating;

  return (
    <MeetingSheetFrame {...frame} className="recording-sheet" title={title} isBusy={isBusy}>
      <SheetHeading title={title} closeLabel={t('meeting.upload.close')} onClose={requestClose} />
      {!uploadOnly && (
        <div className="recording-sheet__tabs" inert={isBusy}>
          {/* Older web views don't know `inert`. */}
          <Tabs
            label={t('meeting.create.newTitle')}
            tabs={tabs}
            chosen={mode}
            onChoose={(next) => !isBusy && setMode(next)}
          />
        </div>
      )}
      {mode === 'upload' ? (
        <>
          <RecordingUploadPanel upload={upload} onMinimize={requestClose} onViewRecords={onViewRecords} />
          <RecordingUploadFooter upload={upload} taskStore={taskStore} onClose={requestClose} />
        </>
      ) : (
        <>
          {onViewLinks && (
            <button
              type="button"
              className="recording-sheet__links"
              disabled={isCreating}
              onClick={onViewLinks}
            >
              {t('meeting.navigation.linkRecords')}
            </button>
          )}
          <LinkTranscriptionForm
            language={language}
            onCreated={(...created) => onCreated?.(...created)}
            onSubmittingChange={setIsCreating}
            onCancel={requestClose}
            onFeedback={uploadToast}
          />
        </>
      )}
    </MeetingSheetFrame>
  );
}
