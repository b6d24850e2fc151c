import { useTranslation } from 'react-i18next';
import { sizeText } from '~/app/base/text/sizeText';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import { Button } from '~/ui/controls/Button';
import { ownErrorText } from '../records/ownErrorText';
import { RecordingSources } from './RecordingSources';
import './RecordingUploadPanel.css';
import { UploadStatusPanel } from './UploadStatusPanel';
import type { RecordingUpload } from './useRecordingUpload';

interface RecordingUploadPanelProps {
  upload: RecordingUpload;
  onMinimize: () => void;
  onViewRecords?: () => void;
}

const PHASE_KEYS: Record<string, string> = {
  preparing: 'meeting.upload.preparing',
  uploading: 'meeting.upload.uploading',
  notifying: 'meeting.upload.notifying',
};

/** A recording from its choice to its outcome. */
export function RecordingUploadPanel({ upload, onMinimize, onViewRecords }: RecordingUploadPanelProps) {
  const { t } = useTranslation();
  const { task, shown, previewUrl, isActive, isUnknown, isAccepted, isArmed, recorder } = upload;
  const statusText = () => {
    if (isUnknown) return t('meeting.upload.unknown');
    const { error, phase = '' } = task ?? {};
    if (error?.code === 'VOD_UNSUPPORTED_WEBVIEW') return t('meeting.upload.unsupported');
    if (error) return ownErrorText(error, 'meeting.upload.failed');
    return PHASE_KEYS[phase] ? t(PHASE_KEYS[phase]) : '';
  };
  return (
    <div className="recording-upload">
      <RecordingSources upload={upload} />
      {shown && !recorder.busy && (
        <section className="recording-upload__file">
          <p className="recording-upload__name">{shown.name}</p>
          <p className="recording-upload__size">{sizeText(shown.size)}</p>
          {previewUrl && (
            <audio
              ref={upload.player}
              className="recording-upload__player"
              src={previewUrl}
              controls
              preload="metadata"
              aria-label={t('meeting.upload.preview')}
            />
          )}
        </section>
      )}
      {task && (
        <UploadStatusPanel
          key={`${task.id} ${task.phase}`}
          phase={task.phase}
          phaseStartedAt={task.phaseStartedAt}
          progress={task.progress}
          text={statusText()}
          isUnknown={isUnknown}
          isOffline={!!task.error && isNetworkFailure(task.error)}
        />
      )}
      {isActive && (
        <button type="button" className="recording-upload__minimize" onClick={onMinimize}>
          {t('meeting.upload.minimizeHint')}
        </button>
      )}
      {isArmed && (
        <p className="recording-upload__warning" role="alert">
          {t('meeting.upload.unknownRecoveryHint')}
        </p>
      )}
      {(isAccepted || isUnknown) && onViewRecords && (
        <Button className="recording-upload__records" onClick={onViewRecords}>
          {t('meeting.upload.viewRecords')}
        </Button>
      )}
    </div>
  );
}
