import { useTranslation } from 'react-i18next';
import type { IconName } from '~/ui/icons/Icon';
import { LoadState } from '~/ui/load/LoadState';
import type { Loaded } from '~/ui/load/useLoad';
import type { DetailPart, Meeting } from '../records/Meeting';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';

/** How the whole meeting stands, and what loads it anew. */
export type MeetingLoad = Pick<Loaded<Meeting>, 'status' | 'retry'>;

interface MissingContentProps {
  meeting: Meeting;
  part: DetailPart;
  load: MeetingLoad;
  icon: IconName;
  /** Why it isn't there, when it isn't. */
  text: string;
}

/** Stands in the place of a part: there is none, or it didn't come and can be asked for again. */
export function MissingContent({ meeting, part, load, icon, text }: MissingContentProps) {
  const { t } = useTranslation();
  if (!meeting.failedParts?.includes(part)) {
    return <MeetingEmptyContent icon={icon} text={text} hint={meeting.accessMessage} />;
  }
  if (load.status === 'loading') return <LoadState of={load} />;
  return (
    <MeetingEmptyContent
      icon="refresh"
      text={t('meeting.error.detail')}
      action={t('meeting.reload')}
      onAction={load.retry}
    />
  );
}
