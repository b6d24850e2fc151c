import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { LazyPart } from '~/ui/load/LazyPart';
import { lazyComponent } from '~/ui/lazyComponent';
import type { MeetingUploadTask } from '../createMeetingUploadStore';
import { meetingUploadStore, useMeetingUploadSnapshot } from '../meetingUploadStore';
import { UploadBubble, UploadCard, useUploadLabels } from './DockFaces';
import './MeetingUploadDock.css';
import { useDockPlacement } from './useDockPlacement';
import { useUploadDetails } from './useUploadDetails';

const RecordingUploadSheet = lazyComponent(() =>
  import('../RecordingUploadSheet').then((m) => m.RecordingUploadSheet),
);

const SESSION_CHECK_MS = 1000;

/** Shows over every screen how the upload stands that one has left, and leads back to it. */
export function MeetingUploadDock() {
  const { t } = useTranslation();
  // The phone's own ways to a screen give it no key.
  const visit = useLocation();
  const { task, sheets } = useMeetingUploadSnapshot();
  const [expandedId, setExpandedId] = useState<MeetingUploadTask['id']>();
  const { openLanguage, ...details } = useUploadDetails();

  const isVisible = !!task && !openLanguage && sheets === 0;
  const isExpanded = !!task && expandedId === task.id;
  const { container, dockProps, isDragging } = useDockPlacement(isVisible, `${task?.id} ${isExpanded}`);
  const { label } = useUploadLabels(task);

  const [shownVisit, setShownVisit] = useState(visit);
  if (visit !== shownVisit) {
    setShownVisit(visit);
    setExpandedId(undefined);
  }

  const hasTask = !!task;
  useEffect(() => {
    if (!hasTask) return undefined;
    const look = () => meetingUploadStore.syncSession();
    const timer = setInterval(look, SESSION_CHECK_MS);
    window.addEventListener('focus', look);
    return () => {
      clearInterval(timer);
      window.removeEventListener('focus', look);
    };
  }, [hasTask]);

  if (openLanguage) {
    return (
      <LazyPart onClose={details.close}>
        <RecordingUploadSheet
          uploadOnly
          language={openLanguage}
          onClose={details.close}
          onViewRecords={details.viewRecords}
        />
      </LazyPart>
    );
  }
  if (!isVisible) return null;
  const Face = isExpanded ? UploadCard : UploadBubble;
  return (
    <div ref={container} className="upload-dock">
      <div
        {...dockProps}
        className={`upload-dock__body${isDragging ? ' is-dragging' : ''}`}
        role="group"
        aria-label={t('meeting.upload.title')}
      >
        <Face
          task={task}
          onExpand={() => setExpandedId(task.id)}
          onCollapse={() => setExpandedId(undefined)}
          onOpen={() => {
            setExpandedId(undefined);
            details.open(task);
          }}
        />
      </div>
      <p className="orvex-unseen" role="status">
        {label}
      </p>
    </div>
  );
}
