import { useTranslation } from 'react-i18next';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';

/** The list of all meetings can't be asked for without their types. */
export function MeetingTypesMissing({ onReload }: { onReload: () => void }) {
  const { t } = useTranslation();
  return (
    <MeetingEmptyContent
      icon="refresh"
      text={t('meeting.navigation.typesFailed')}
      action={t('meeting.reload')}
      onAction={onReload}
    />
  );
}
