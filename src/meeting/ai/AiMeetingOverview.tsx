import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import type { Meeting } from '../records/Meeting';
import { AiMeetingHeading } from './AiMeetingHeading';
import './AiMeetingOverview.css';

const minuteOf = (time = '') => time.replace('T', ' ').slice(0, 16);

/** In two lines where it doesn't fit into one. */
function timeOf({ startTime, endTime, dateText, time }: Meeting): ReactNode {
  const [start, end] = [minuteOf(startTime), minuteOf(endTime)];
  if (!start) return [dateText, time].filter(Boolean).join(' ');
  if (!end) return start;
  return (
    <>
      <span>{start} -</span> <span>{end}</span>
    </>
  );
}

/** Which meeting the assistant is sent to. */
export function AiMeetingOverview({ meeting }: { meeting: Meeting }) {
  const { t } = useTranslation();
  const { title, type, meetingType, meetingCode, venue, people } = meeting;
  const rows = {
    time: timeOf(meeting),
    platform: type || meetingType || t('meeting.aiDetail.tencent'),
    code: meetingCode || venue || people,
  };
  return (
    <Card className="ai-meeting-overview">
      <AiMeetingHeading
        about="meeting.aiDetail.overview.eyebrow"
        title={title || t('meeting.create.aiTitle')}
      />
      <dl>
        {Object.entries(rows).map(([name, value]) => (
          <div key={name}>
            <dt>{t(`meeting.aiDetail.overview.${name}`)}</dt>
            <dd>{value || '—'}</dd>
          </div>
        ))}
      </dl>
    </Card>
  );
}
