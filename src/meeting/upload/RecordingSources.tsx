import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { Icon } from '~/ui/icons/Icon';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './RecordingSources.css';
import type { RecordingUpload } from './useRecordingUpload';

const ACCEPTED = 'audio/*,.mp3,.wav,.m4a,.aac,.flac,.ogg,.wma';

const clock = (seconds: number) =>
  [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');

function errorKey(error: unknown): string {
  const { name, code } = recordOf(error);
  if (name === 'NotAllowedError' || name === 'SecurityError') return 'meeting.upload.micDenied';
  if (code === 'RECORDING_UNSUPPORTED') return 'meeting.upload.recordUnsupported';
  return name === 'NotFoundError' ? 'meeting.upload.micMissing' : 'meeting.upload.recordFailed';
}

/** Where a recording comes from: a file, or the microphone. */
export function RecordingSources({ upload }: { upload: RecordingUpload }) {
  const { t } = useTranslation();
  const { recorder, isActive, isUnknown, isAccepted, isLocked, isRecorded } = upload;
  const { state, busy, seconds, error } = recorder;
  const titles = {
    idle: t(isRecorded ? 'meeting.upload.recordAgain' : 'meeting.upload.recordStart'),
    requesting: t('meeting.upload.micRequesting'),
    recording: t('meeting.upload.recordStop'),
    stopping: t('meeting.upload.recordStopping'),
  };
  const fileSource = (
    <>
      <Icon name="file" size={28} />
      <span className="recording-source__title">{t('meeting.upload.select')}</span>
      <span className="recording-source__hint">
        {t(upload.isPicking ? 'meeting.upload.preparing' : 'meeting.upload.formats')}
      </span>
    </>
  );
  const isWaiting = state === 'requesting' || state === 'stopping';
  const canRecord = !isActive && !isUnknown && !isAccepted && !isWaiting;
  return (
    <>
      <div className="recording-sources">
        {upload.pickInPhone ? (
          <button
            type="button"
            className="recording-source"
            {...pressableWhen(!isLocked, () => void upload.pickInPhone?.())}
          >
            {fileSource}
          </button>
        ) : (
          <label className={`recording-source${isLocked ? ' is-disabled' : ''}`}>
            <input
              type="file"
              accept={ACCEPTED}
              disabled={isLocked}
              onChange={({ target }) => {
                const [file] = target.files ?? [];
                // So that the same file can be chosen again.
                target.value = '';
                if (file) upload.choose(file);
              }}
            />
            {fileSource}
          </label>
        )}
        <button
          type="button"
          className={`recording-source is-${state}`}
          {...pressableWhen(canRecord, upload.toggleRecording)}
        >
          <Icon name={state === 'recording' ? 'stop' : 'voice'} size={28} />
          <span className="recording-source__title">{titles[state]}</span>
          <span className="recording-source__hint">
            {busy ? clock(seconds) : t('meeting.upload.recordHint')}
          </span>
        </button>
      </div>
      {error !== null && (
        <p className="recording-sources__error" role="alert">
          {t(errorKey(error))}
        </p>
      )}
      <p className="recording-sources__note">
        {t(busy ? 'meeting.upload.recordLimit' : 'meeting.upload.voiceMemosHint')}
      </p>
    </>
  );
}
