import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import type { Meeting } from '../records/Meeting';
import { aiMeetingSteps } from '../records/tasks/aiMeetingTask';
import { AiMeetingHeading } from './AiMeetingHeading';
import './AiMeetingProgress.css';

/** What is being written down of a meeting, and how far it is. */
export function AiMeetingProgress({ meeting }: { meeting: Partial<Meeting> }) {
  const { t } = useTranslation();
  return (
    <Card className="ai-meeting-progress">
      <AiMeetingHeading
        about="meeting.aiDetail.progress.eyebrow"
        title={t('meeting.aiDetail.progress.title')}
      />
      <ul>
        {aiMeetingSteps(meeting).map(({ key, labelKey, state }) => (
          <li key={key}>
            {t(labelKey)}
            <span className={`ai-meeting-progress__state is-${state}`}>
              {t(`meeting.aiDetail.generation.${state}`)}
            </span>
          </li>
        ))}
      </ul>
    </Card>
  );
}
