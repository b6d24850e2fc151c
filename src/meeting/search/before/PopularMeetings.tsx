import { useTranslation } from 'react-i18next';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState } from '~/ui/useReturnState';
import type { Meeting } from '../../records/Meeting';
import { meetingRoute } from '../../records/meetingRoute';
import { FoundMeeting } from '../found/FoundMeeting';
import '../found/FoundMeetings.css';
import { popularMeetings, readPopularMeetings } from './readPopularMeetings';

const BATCH = 5;

/** What others listen to, a few at a time. */
export function PopularMeetings({ onOpen }: { onOpen: (meeting: Meeting) => void }) {
  const { t } = useTranslation();
  const load = useLoad('popularMeetings', async () => (await popularMeetings.get()).rows);
  const rows = load.data ?? readPopularMeetings() ?? [];
  const [batch, setBatch] = useReturnState('popularMeetings', { rows, number: 0 });
  const number = JSON.stringify(batch.rows) === JSON.stringify(rows) ? batch.number : 0;
  const batches = Math.ceil(rows.length / BATCH);
  const change = {
    label: t('meeting.search.changeBatch'),
    onClick: () => setBatch({ rows, number: (number + 1) % batches }),
  };
  return (
    <section className="meeting-search__group" aria-live="polite">
      <SectionHeader title={t('meeting.search.popular')} action={batches > 1 ? change : undefined} />
      {rows.slice(number * BATCH, (number + 1) * BATCH).map((meeting) => (
        <FoundMeeting key={meetingRoute(meeting)} meeting={meeting} onOpen={onOpen} />
      ))}
      {!rows.length && (
        <LoadState
          of={load}
          isLine
          waiting={t('meeting.search.popularLoading')}
          failed={`${t('meeting.search.popularFailed')} · ${t('meeting.search.retry')}`}
          empty={t('meeting.search.popularEmpty')}
        />
      )}
    </section>
  );
}
