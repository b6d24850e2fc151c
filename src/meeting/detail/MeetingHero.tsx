import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import type { Meeting } from '../records/Meeting';
import { isRestrictedMeeting } from '../records/ownership/isRestrictedMeeting';
import { MeetingStatusBadge } from '../rows/MeetingStatusBadge';
import { formatMeetingDay } from './formatMeetingDay';
import './MeetingHero.css';

interface MeetingHeroProps {
  meeting: Meeting;
  onSubscribe: (meeting: Meeting) => void;
  subscriptionPending: boolean;
}

/** Which meeting it is, when it is, and the way to book it. */
export function MeetingHero({ meeting, onSubscribe, subscriptionPending }: MeetingHeroProps) {
  const { t, i18n } = useTranslation();
  const { title, status, processingLabel, label, isNetworkResource, time, currentState, isSubscribed } =
    meeting;
  const canBook = currentState === 1 && !isRestrictedMeeting(meeting);
  const action = isSubscribed ? 'cancelSubscription' : 'subscribe';
  return (
    <header className="meeting-detail__hero">
      <h1>{title}</h1>
      <p className="meeting-detail__meta">
        <MeetingStatusBadge
          status={status}
          label={processingLabel || label}
          networkResource={isNetworkResource}
        />
        <span>{formatMeetingDay(meeting, i18n.language)}</span>
        <span>{time}</span>
      </p>
      {canBook && (
        <Button
          kind={isSubscribed ? 'plain' : 'filled'}
          className="meeting-detail__book"
          isBusy={subscriptionPending}
          onClick={() => onSubscribe(meeting)}
        >
          {t(`meeting.detail.${subscriptionPending ? 'subscriptionPending' : action}`)}
        </Button>
      )}
    </header>
  );
}
