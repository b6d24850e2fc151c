import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { Button } from '~/ui/controls/Button';
import { useHasLargeText } from '~/ui/useTextScale';
import { MeetingArcSpinner } from '../MeetingArcSpinner';
import type { AiMeetingStage } from '../records/tasks/aiMeetingTask';
import { AiMeetingHeading } from './AiMeetingHeading';
import './AiMeetingStatus.css';

const LIFECYCLE: readonly AiMeetingStage[] = ['created', 'waiting', 'listening', 'processing', 'completed'];

const MARKS: Partial<Record<AiMeetingStage, string>> = { completed: '✓', failed: '!' };

interface AiMeetingStatusProps {
  stage: AiMeetingStage;
  /** Why it has failed, where the service says so. */
  reason?: string;
  /** Why it couldn't be asked for. */
  error?: string;
  isRefreshing: boolean;
  onRefresh: () => void;
}

/** Where a task of the listening assistant stands, and the way that it takes. */
export function AiMeetingStatus({ stage, reason, error, isRefreshing, onRefresh }: AiMeetingStatusProps) {
  const { t } = useTranslation();
  const isLarge = useHasLargeText();
  const position = LIFECYCLE.indexOf(stage);
  return (
    <Card className="ai-meeting-status">
      <div className="ai-meeting-status__head">
        <span className={`ai-meeting-status__mark is-${stage}`} aria-hidden>
          {MARKS[stage] ?? <MeetingArcSpinner size={24} color="currentColor" />}
        </span>
        <div className="ai-meeting-status__words" role="status">
          <AiMeetingHeading about="meeting.aiDetail.task" title={t(`meeting.aiDetail.stage.${stage}`)} />
          <p>{(stage === 'failed' && reason) || t(`meeting.aiDetail.stage.${stage}Hint`)}</p>
        </div>
      </div>
      <ol className={`ai-meeting-status__way ${isLarge ? 'is-large' : ''}`.trim()}>
        {LIFECYCLE.map((step, index) => (
          <li
            key={step}
            className={index <= position ? 'is-active' : undefined}
            aria-current={index === position ? 'step' : undefined}
          >
            <span className="ai-meeting-status__step">
              {index < position || stage === 'completed' ? '✓' : index + 1}
            </span>
            {t(`meeting.aiDetail.lifecycle.${step}`)}
          </li>
        ))}
      </ol>
      <div className="ai-meeting-status__foot">
        <Button isSmall isBusy={isRefreshing} onClick={onRefresh}>
          {t(isRefreshing ? 'meeting.aiDetail.refreshing' : 'meeting.aiDetail.refresh')}
        </Button>
        <p role="alert">{error}</p>
      </div>
    </Card>
  );
}
