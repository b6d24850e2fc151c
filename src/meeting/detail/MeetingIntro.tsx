import { type MouseEvent, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import type { Meeting } from '../records/Meeting';
import './MeetingIntro.css';
import { sanitizeMeetingHtml } from './sanitizeMeetingHtml';

/** A plain link would take the application's place. */
function openLink(event: MouseEvent): void {
  const link = event.target instanceof Element && event.target.closest('a');
  if (!link || link.protocol === 'mailto:') return;
  event.preventDefault();
  safeOpen(link.href);
}

/** What the organiser says of a meeting. */
export function MeetingIntro({ meeting: { description, summary, content } }: { meeting: Meeting }) {
  const { t } = useTranslation();
  const html = useMemo(
    () => sanitizeMeetingHtml(description || summary || content?.abstract),
    [description, summary, content],
  );
  return (
    <Card>
      <SectionHeader title={t('meeting.detail.intro')} />
      {html ? (
        <div className="meeting-intro" onClick={openLink} dangerouslySetInnerHTML={{ __html: html }} />
      ) : (
        <p className="meeting-intro">{t('meeting.detail.noDescription')}</p>
      )}
    </Card>
  );
}
