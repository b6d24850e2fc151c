import { useTranslation } from 'react-i18next';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';

interface MeetingTypesMissingProps {
  hasFailed: boolean;
  onReload: () => void;
}

/** The list of all meetings can't be asked for without their types. */
export function MeetingTypesMissing({ hasFailed, onReload }: MeetingTypesMissingProps) {
  const { t } = useTranslation();
  return (
    <MeetingEmptyContent
      icon={hasFailed ? 'refresh' : 'calendar'}
      text={t(hasFailed ? 'meeting.navigation.typesFailed' : 'meeting.navigation.noTypes')}
      action={t('meeting.reload')}
      onAction={onReload}
    />
  );
}
