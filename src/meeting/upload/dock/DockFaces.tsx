import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { isOutcomeUnknown, isUploadTaskActive, type MeetingUploadTask } from '../createMeetingUploadStore';
import { meetingUploadStore } from '../meetingUploadStore';
import './DockFaces.css';
import { NOT_DRAGGABLE } from './useDockPlacement';

export function useUploadLabels(task: MeetingUploadTask | null) {
  const { t } = useTranslation();
  const { phase = 'preparing', progress = 0 } = task ?? {};
  const isUnknown = isOutcomeUnknown(task);
  const percent = phase === 'uploading' ? ` ${progress}%` : '';
  const label = t(isUnknown ? 'meeting.upload.unknownShort' : `meeting.upload.${phase}`);
  const compact = {
    preparing: t('meeting.upload.prepareShort'),
    uploading: `${progress}%`,
    notifying: t('meeting.upload.notifyShort'),
    accepted: '✓',
    cancelled: '—',
    failed: '!',
  };
  return { label, percent, compact: isUnknown ? '!' : compact[phase] };
}

interface DockFaceProps {
  task: MeetingUploadTask;
  onExpand: () => void;
  onCollapse: () => void;
  onOpen: () => void;
}

/** A ring that fills with the file, or turns while nobody knows how long it takes. */
function UploadRing({ task }: { task: MeetingUploadTask }) {
  const isMeasured = task.phase === 'uploading';
  return (
    <svg
      className={`upload-dock__ring${isMeasured ? '' : ' is-turning'}`}
      viewBox="0 0 40 40"
      aria-hidden="true"
    >
      <circle cx="20" cy="20" r="18" pathLength="100" />
      <circle
        className="upload-dock__arc"
        cx="20"
        cy="20"
        r="18"
        pathLength="100"
        strokeDasharray={`${isMeasured ? task.progress : 25} 100`}
      />
    </svg>
  );
}

/** The dock as small as it gets. */
export function UploadBubble({ task, onExpand, onOpen }: DockFaceProps) {
  const { t } = useTranslation();
  const { label, percent, compact } = useUploadLabels(task);
  const isActive = isUploadTaskActive(task);
  const expands = isActive || task.phase === 'cancelled';
  return (
    <button
      type="button"
      className={`upload-dock__bubble is-${task.phase}`}
      aria-label={`${t(expands ? 'meeting.upload.expand' : 'meeting.upload.viewResult')}：${label}${percent}`}
      onClick={expands ? onExpand : onOpen}
    >
      {isActive && <UploadRing task={task} />}
      <span>{compact}</span>
    </button>
  );
}

/** The dock in words, with the ways on. */
export function UploadCard({ task, onCollapse, onOpen }: DockFaceProps) {
  const { t } = useTranslation();
  const { label, percent } = useUploadLabels(task);
  const isActive = isUploadTaskActive(task);
  return (
    <div className={`upload-dock__card is-${task.phase}`}>
      <button
        type="button"
        className="upload-dock__main"
        aria-label={`${t(isActive ? 'meeting.upload.viewProgress' : 'meeting.upload.viewResult')}：${label}`}
        onClick={onOpen}
      >
        <span className="upload-dock__sign" aria-hidden="true">
          {isActive ? <UploadRing task={task} /> : task.phase === 'accepted' ? '✓' : '!'}
        </span>
        <span className="upload-dock__words">
          <strong>
            {label}
            {percent}
          </strong>
          <span className="upload-dock__name">{task.fileName}</span>
        </span>
        <Icon name="next" size={18} />
      </button>
      <button type="button" {...NOT_DRAGGABLE} aria-label={t('meeting.upload.collapse')} onClick={onCollapse}>
        <Icon name="minus" size={20} />
      </button>
      {!isActive && !isOutcomeUnknown(task) && (
        <button
          type="button"
          {...NOT_DRAGGABLE}
          aria-label={t('meeting.upload.dismiss')}
          onClick={() => void meetingUploadStore.dismiss()}
        >
          <Icon name="close" size={20} />
        </button>
      )}
    </div>
  );
}
