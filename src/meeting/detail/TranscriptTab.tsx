import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import type { Meeting } from '../records/Meeting';
import { isOwnRecord } from '../records/meetingKey';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';
import { MeetingProcessingNotice } from '../rows/MeetingProcessingNotice';
import { TranscriptLines } from './transcript/TranscriptLines';

/** What was said, to read. */
export function TranscriptTab({ meeting }: { meeting: Meeting }) {
  const { t } = useTranslation();
  const { id, status, permission, network, hasPlayback, hasCaption, content } = meeting;
  // Of public meetings the text goes with the recording; one's own records are one's own.
  const isOpen = permission !== 'denied' && (isOwnRecord(id) || (!network && hasPlayback));
  if (isOpen && hasCaption && content?.transcript) {
    return (
      <Card className="meeting-transcript">
        <TranscriptLines transcript={content.transcript} />
      </Card>
    );
  }
  return status === 'processing' ? (
    <MeetingProcessingNotice text={t('meeting.detail.transcriptGenerating')} />
  ) : (
    <MeetingEmptyContent icon="voice" text={t('meeting.detail.transcriptPending')} />
  );
}
