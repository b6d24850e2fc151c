import { useTranslation } from 'react-i18next';
import { ProgressLine } from '~/ui/load/ProgressLine';
import { useSecondClock } from '~/ui/useSecondClock';
import { isUploadTaskActive, type MeetingUploadPhase } from './createMeetingUploadStore';
import './UploadStatusPanel.css';

interface UploadStatusPanelProps {
  phase: MeetingUploadPhase;
  phaseStartedAt: number;
  progress: number;
  /** What is going on, or what has gone wrong. */
  text: string;
  isUnknown: boolean;
  /** It has failed for want of a line. */
  isOffline: boolean;
}

const STEPS: readonly MeetingUploadPhase[] = ['preparing', 'uploading', 'notifying'];

/** After so long it is worth saying that it still goes on. */
const SLOW_SECONDS = 10;

/** How an upload stands: its step, how far the file is, and what the user can do about it. */
export function UploadStatusPanel({
  phase,
  phaseStartedAt,
  progress,
  text,
  isUnknown,
  isOffline,
}: UploadStatusPanelProps) {
  const { t } = useTranslation();
  const isActive = isUploadTaskActive({ phase, error: null });
  const now = useSecondClock(isActive);
  const seconds = Math.max(0, Math.floor((now - phaseStartedAt) / 1000));
  const hints: Partial<Record<MeetingUploadPhase, string>> = {
    preparing: t(seconds < SLOW_SECONDS ? 'meeting.upload.prepareHint' : 'meeting.upload.prepareSlowHint'),
    uploading: t('meeting.upload.transferHint'),
    notifying: t('meeting.upload.notifyHint'),
    failed: isOffline && !isUnknown ? t('meeting.upload.retryHint') : '',
  };
  const titles: Partial<Record<MeetingUploadPhase, string>> = {
    accepted: t('meeting.upload.accepted'),
    cancelled: t('meeting.upload.cancelled'),
  };
  const kind = isUnknown ? 'unknown' : phase;
  return (
    <section className={`upload-status is-${kind}`} role={phase === 'failed' ? 'alert' : 'status'}>
      <p className="upload-status__title">
        <span>{titles[phase] ?? text}</span>
        {isActive && (
          <span className="upload-status__step">
            {t('meeting.upload.stage', { step: STEPS.indexOf(phase) + 1 })}
          </span>
        )}
      </p>
      {phase === 'uploading' && <ProgressLine label={t('meeting.upload.progress')} value={progress} />}
      {hints[phase] && <p className="upload-status__hint">{hints[phase]}</p>}
      {isActive && seconds >= SLOW_SECONDS && (
        <p className="upload-status__hint" aria-live="off">
          {t('meeting.upload.elapsed', { seconds })}
        </p>
      )}
    </section>
  );
}
