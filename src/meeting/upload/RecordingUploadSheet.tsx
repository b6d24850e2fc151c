import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Tabs } from '~/ui/controls/Tabs';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import type { Meeting } from '../records/Meeting';
import type { MeetingUploadStore } from './createMeetingUploadStore';
import { LinkTranscriptionForm } from './LinkTranscriptionForm';
import { meetingUploadStore } from './meetingUploadStore';
import { useNativeMask } from './recorder/useNativeMask';
import { RecordingUploadFooter } from './RecordingUploadFooter';
import { RecordingUploadPanel } from './RecordingUploadPanel';
import './RecordingUploadSheet.css';
import type { MeetingUploadResult } from './uploadRecording';
import { uploadToast, useRecordingUpload } from './useRecordingUpload';

/** False when the sheet can't be closed now. */
export type CloseRequest = () => boolean;

interface RecordingUploadSheetProps {
  language?: string;
  /** It has closed, or somebody else is signed in. */
  onClose: () => void;
  /** A recording was taken while the sheet was open. */
  onAccepted?: (result: MeetingUploadResult | null) => void;
  /** A link is being written down. */
  onCreated?: (meeting: Meeting) => void;
  onViewRecords?: () => void;
  onViewLinks?: () => void;
  /** Without links. */
  uploadOnly?: boolean;
  /** Inside a sheet of the phone's own, which has its mask and its way in. */
  hosted?: boolean;
  taskStore?: MeetingUploadStore;
  onCloseRequestChange?: (request: CloseRequest | null) => void;
}

type Mode = 'upload' | 'url';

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
  onClose,
  onAccepted,
  onCreated,
  onViewRecords,
  onViewLinks,
  uploadOnly = false,
  hosted = false,
  taskStore = meetingUploadStore,
  onCloseRequestChange,
}: RecordingUploadSheetProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(true);
  const [mode, setMode] = useState<Mode>('upload');
  const [isCreating, setIsCreating] = useState(false);
  const upload = useRecordingUpload({ language, taskStore, onAccepted });

  const requestClose: CloseRequest = () => {
    const reason = taskStore.isHandoffPending?.()
      ? t('meeting.upload.preparing')
      : isCreating && t('meeting.create.creating');
    if (reason) {
      uploadToast(reason);
      return false;
    }
    upload.leave();
    if (hosted) onClose();
    else setIsOpen(false);
    return true;
  };
  useNativeMask(requestClose, { enabled: !hosted });
  const requestFromOutside = useEffectEvent(requestClose);
  const tellRequest = useEffectEvent((request: CloseRequest | null) => onCloseRequestChange?.(request));
  useEffect(() => {
    tellRequest(() => requestFromOutside());
    return () => tellRequest(null);
  }, []);

  const tabs = [
    { id: 'upload', label: t('meeting.upload.title') },
    { id: 'url', label: t('meeting.create.urlTitle') },
  ] as const;
  const title = tabs.find(({ id }) => id === mode)!.label;
  const isBusy = upload.isActive || upload.recorder.busy || isCreating;

  const content = (
    <>
      <SheetHeading title={title} closeLabel={t('meeting.upload.close')} onClose={requestClose} />
      {!uploadOnly && (
        <div className="recording-sheet__tabs" inert={isBusy}>
          <Tabs label={t('meeting.create.newTitle')} tabs={tabs} chosen={mode} onChoose={setMode} />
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
            onCreated={(meeting) => onCreated?.(meeting)}
            onSubmittingChange={setIsCreating}
            onCancel={requestClose}
            onFeedback={uploadToast}
          />
        </>
      )}
    </>
  );
  if (hosted) return <section className="recording-sheet is-hosted">{content}</section>;
  return (
    <BottomSheet
      title={title}
      panelClassName="recording-sheet"
      visible={isOpen}
      isBusy={isBusy}
      onClose={requestClose}
      afterClose={onClose}
    >
      {content}
    </BottomSheet>
  );
}
