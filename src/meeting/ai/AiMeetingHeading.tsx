import { useTranslation } from 'react-i18next';
import './AiMeetingHeading.css';

interface AiMeetingHeadingProps {
  /** Key of the few words above it. */
  about: string;
  title: string;
}

/** The heading of a card on the page of a task. */
export function AiMeetingHeading({ about, title }: AiMeetingHeadingProps) {
  const { t } = useTranslation();
  return (
    <>
      <p className="ai-meeting-heading__about">{t(about)}</p>
      <h2 className="ai-meeting-heading">{title}</h2>
    </>
  );
}
