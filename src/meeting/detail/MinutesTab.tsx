import { useTranslation } from 'react-i18next';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import type { Meeting } from '../records/Meeting';
import { highlightsOf } from '../records/notes/highlightsOf';
import { isRestrictedMeeting } from '../records/ownership/isRestrictedMeeting';
import { unloadedMinutes } from '../records/unloadedMinutes';
import { MeetingProcessingNotice } from '../rows/MeetingProcessingNotice';
import { formatMinutesHeading } from './formatMinutesHeading';
import { MeetingNote } from './MeetingNote';
import './MinutesTab.css';
import { type MeetingLoad, MissingContent } from './MissingContent';

/** The minutes of a meeting, its abstract before them and questions behind them. */
export function MinutesTab({ meeting, load }: { meeting: Meeting; load: MeetingLoad }) {
  const { t, i18n } = useTranslation();
  const { status, hasAbstract, hasMinutes, content } = meeting;
  if (status === 'processing') return <MeetingProcessingNotice text={t('meeting.detail.transcribing')} />;
  const highlights = highlightsOf(meeting);
  const { abstract, minutes = [], qaItems = [] } = content ?? {};
  const unloaded = unloadedMinutes(meeting);
  const isMissing = unloaded || !(hasMinutes || hasAbstract || qaItems.length);
  const why = isRestrictedMeeting(meeting) ? 'minutesUnavailable' : 'minutesPending';
  return (
    <>
      {hasAbstract && (
        <MeetingNote title={t('meeting.detail.oneMinute')}>
          <EnhancedText text={abstract} isDone hasLineEnds />
        </MeetingNote>
      )}
      {highlights.length > 0 && (
        <MeetingNote title={t('meeting.detail.highlights')}>
          <ul className="meeting-highlights">
            {highlights.map((text, index) => (
              <li key={index}>{text}</li>
            ))}
          </ul>
        </MeetingNote>
      )}
      {hasMinutes &&
        minutes.map(({ title, text }, index) => (
          <MeetingNote key={index} title={formatMinutesHeading(title, index, i18n.language)}>
            <EnhancedText text={text} isDone hasLineEnds />
          </MeetingNote>
        ))}
      {isMissing && (
        <MissingContent
          meeting={meeting}
          part={unloaded ?? 'minutes'}
          load={load}
          icon="file"
          text={t(`meeting.detail.${why}`)}
        />
      )}
      {qaItems.length > 0 && (
        <MeetingNote title={t('meeting.detail.qa')}>
          {qaItems.map(({ q, a }, index) => (
            <section key={index} className="meeting-question">
              <p>
                <strong>{q}</strong>
              </p>
              <EnhancedText text={a} isDone hasLineEnds />
            </section>
          ))}
        </MeetingNote>
      )}
    </>
  );
}
