import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { monthName } from '../calendar/calendarNames';
import type { MeetingTimeMode } from '../records/meetingQueries';
import './MeetingToolbar.css';

const TIME_FILTER_TABS: readonly MeetingTimeMode[] = ['all', 'today', 'near3', 'custom'];

interface MeetingToolbarProps {
  timeMode: MeetingTimeMode;
  /** "custom" only asks for the days. */
  onTimeChange: (mode: MeetingTimeMode) => void;
  /** "YYYY-MM" of the days in sight. */
  month: string;
  onOpenCalendar: () => void;
}

/** Narrows a list down to some days, or shows them one by one. */
export function MeetingToolbar({ timeMode, onTimeChange, month, onOpenCalendar }: MeetingToolbarProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const name = monthName(Number(month.slice(5)), language);
  return (
    <div className="meeting-toolbar">
      <Tabs
        label={t('meeting.filter.time')}
        tabs={TIME_FILTER_TABS.map((id) => ({ id, label: t(`meeting.time.${id}`) }))}
        chosen={timeMode}
        onChoose={onTimeChange}
        className="meeting-toolbar__times"
      />
      <button
        type="button"
        className="meeting-toolbar__calendar"
        aria-label={t('meeting.calendar.openMonth', { month: name })}
        onClick={onOpenCalendar}
      >
        <Icon name="calendar" size={16} />
        {t('meeting.calendar.label')}
      </button>
    </div>
  );
}
