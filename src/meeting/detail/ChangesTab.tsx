import { useTranslation } from 'react-i18next';
import type { Meeting } from '../records/Meeting';
import type { MeetingChange } from '../records/notes/MeetingNotes';
import './ChangesTab.css';
import { MeetingNote } from './MeetingNote';
import { type MeetingLoad, MissingContent } from './MissingContent';

function ChangeEntry({ entry, number }: { entry: MeetingChange; number: number }) {
  const { t } = useTranslation();
  const { metric, statementDate, change, changeReason, keyStatement } = entry;
  return (
    <li>
      <h3>
        {number}. {[metric, statementDate, change].filter(Boolean).join('｜')}
      </h3>
      {changeReason && (
        <p>
          <strong>{t('meeting.detail.changesReason')}</strong>
          {changeReason}
        </p>
      )}
      {keyStatement && (
        <p>
          <strong>{t('meeting.detail.changesStatement')}</strong>
          {keyStatement}
        </p>
      )}
    </li>
  );
}

/** How the company's figures have changed since it last spoke of them. */
export function ChangesTab({ meeting, load }: { meeting: Meeting; load: MeetingLoad }) {
  const { t } = useTranslation();
  const sections = meeting.content?.changes ?? [];
  if (!sections.length) {
    return (
      <MissingContent
        meeting={meeting}
        part="changes"
        load={load}
        icon="loader"
        text={t('meeting.detail.changesPending')}
      />
    );
  }
  return sections.map(({ category, entries }, index) => (
    <MeetingNote key={index} title={category}>
      <ol className="meeting-changes">
        {entries.map((entry, place) => (
          <ChangeEntry key={place} entry={entry} number={place + 1} />
        ))}
      </ol>
    </MeetingNote>
  ));
}
