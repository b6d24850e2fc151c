import { useTranslation } from 'react-i18next';
import { Tabs } from '~/ui/controls/Tabs';
import type { MeetingTimeMode } from '../records/meetingQueries';
import './MeetingToolbar.css';

const TIME_FILTER_TABS: readonly MeetingTimeMode[] = ['all', 'today', 'near3'];

interface MeetingToolbarProps {
  timeMode: MeetingTimeMode;
  onTimeChange: (mode: MeetingTimeMode) => void;
}

/** Narrows a list down to some days. */
export function MeetingToolbar({ timeMode, onTimeChange }: MeetingToolbarProps) {
  const { t } = useTranslation();
  return (
    <div className="meeting-toolbar">
      <Tabs
        label={t('meeting.filter.time')}
        tabs={TIME_FILTER_TABS.map((id) => ({ id, label: t(`meeting.time.${id}`) }))}
        chosen={timeMode}
        onChoose={onTimeChange}
        className="meeting-toolbar__times"
      />
    </div>
  );
}
