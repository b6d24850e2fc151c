import { useTranslation } from 'react-i18next';
import './MeetingProcessingNotice.css';

/** Something is still being written down. */
export function MeetingProcessingNotice({ text }: { text: string }) {
  const { t } = useTranslation();
  return (
    <div className="meeting-processing" role="status">
      <span className="meeting-processing__mark" aria-hidden />
      <div className="meeting-processing__words">
        <strong>{t('meeting.processing.content')}</strong>
        <p className="meeting-processing__text">{text}</p>
      </div>
      <span className="meeting-processing__tag">{t('meeting.status.processing')}</span>
    </div>
  );
}
