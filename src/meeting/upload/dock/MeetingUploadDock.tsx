import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { LazyPart } from '~/ui/load/LazyPart';
import { lazyComponent } from '~/ui/lazyComponent';
import { meetingUploadStore, useMeetingUploadSnapshot } from '../meetingUploadStore';
import { UploadBubble, UploadCard, useUploadLabels } from './DockFaces';
import './MeetingUploadDock.css';
import { useDockPlacement } from './useDockPlacement';

const RecordingUploadSheet = lazyComponent(() =>
  import('../RecordingUploadSheet').then((m) => m.RecordingUploadSheet),
);

const SESSION_CHECK_MS = 1000;

/** Shows over every screen how the upload stands that one has left, and leads back to it. */
export function MeetingUploadDock() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { key: visit } = useLocation();
  const { task, sheets } = useMeetingUploadSnapshot();
  const [expandedId, setExpandedId] = useState<number>();
  const [openLanguage, setOpenLanguage] = useState<string>();
  /** An upload that was taken goes once its details were seen. */
  const seenId = useRef<number>(undefined);

  const isVisible = !!task && !openLanguage && sheets === 0;
  const isExpanded = !!task && expandedId === task.id;
  const { container, dockProps, isDragging } = useDockPlacement(isVisible, `${task?.id} ${isExpanded}`);
  const { label } = useUploadLabels(task);

  const close = () => {
    const current = meetingUploadStore.getSnapshot().task;
    if (seenId.current !== undefined && current?.id === seenId.current) void meetingUploadStore.dismiss();
    seenId.current = undefined;
    setOpenLanguage(undefined);
    setExpandedId(undefined);
  };
  const arrive = useEffectEvent(() => {
    close();
    meetingUploadStore.syncSession();
  });
  useEffect(() => arrive(), [visit]);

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
    const viewRecords = () => {
      close();
      void navigate('/meeting', { state: { uploadRecords: true } });
    };
    return (
      <LazyPart onClose={close}>
        <RecordingUploadSheet
          uploadOnly
          language={openLanguage}
          onClose={close}
          onViewRecords={viewRecords}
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
            seenId.current = task.phase === 'accepted' ? task.id : undefined;
            setOpenLanguage(task.language);
          }}
        />
      </div>
      <p className="orvex-unseen" role="status">
        {label}
      </p>
    </div>
  );
}
