/*
 * Shows the transcript as a card of lines when the meeting opens it to the user and there is one.
 * Otherwise it tells that the text is being made, or leaves it to `MissingContent`, which offers
 * to load a failed part again.
 */
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import type { Meeting } from '../records/Meeting';
import { isOwnRecord } from '../records/meetingKey';
import { MeetingProcessingNotice } from '../rows/MeetingProcessingNotice';
import { type MeetingLoad, MissingContent } from './MissingContent';
import { TranscriptLines } from './transcript/TranscriptLines';

/** What was said, to read. */
export function TranscriptTab({ meeting, load }: { meeting: Meeting; load: MeetingLoad }) {
  const { t } = useTranslation();
  // A failed `media` part counts like a recording below, so the failure of one part doesn't hide
  // another.
  const { id, status, permission, network, hasPlayback, hasCaption, content, failedParts } = meeting;
  // Of public meetings the text goes with the recording; one's own records are one's own.
  const isOpen =
    permission !== 'denied' &&
    (isOwnRecord(id) || (!network && (hasPlayback || !!failedParts?.includes('media'))));
  if (isOpen && hasCaption && content?.transcript) {
    return (
      <Card className="meeting-transcript">
        <TranscriptLines transcript={content.transcript} />
      </Card>
    );
  }
  // A transcript that isn't open to the user ends up here too.
  return status === 'processing' ? (
    <MeetingProcessingNotice text={t('meeting.detail.transcriptGenerating')} />
  ) : (
    <MissingContent
      meeting={meeting}
      part="transcript"
      load={load}
      icon="voice"
      text={t('meeting.detail.transcriptPending')}
    />
  );
}
