import { useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { useBeijingToday } from '../calendar/useBeijingToday';
import { normalizeMeetingListQuery } from '../data/cache/meetingCacheKeys';
import { isMeetingDate } from '../records/meetingDateHelpers';
import { readMeetingCatalog } from '../data/loadMeetingCatalog';
import type { MeetingTimeMode } from '../records/meetingQueries';
import { useMeetingStars } from '../rows/useMeetingStars';
import { useStarTaps } from '../rows/useStarTaps';
import { useUploadAcceptedRevision } from '../upload/meetingUploadStore';
import { groupByDay } from './groupByDay';
import './MeetingBrowser.css';
import { MeetingList } from './MeetingList';
import type { AuxiliaryScope, MainScope, MeetingScopeView, ViewFilters } from './meetingPageMemory';
import { MeetingToolbar } from './MeetingToolbar';
import { MeetingTypesMissing } from './MeetingTypesMissing';
import { useDockPlace } from './useDockPlace';
import { useMeetingList } from './useMeetingList';
import { useMeetingPlace } from './useMeetingPlace';
import type { useMeetingSheets } from './useMeetingSheets';
import type { MeetingTypes } from './useMeetingTypes';
import { useOpenMeeting } from './useOpenMeeting';
import { useShownMeetings } from './useShownMeetings';

const WeekCalendar = lazyComponent(() => import('../calendar/WeekCalendar').then((m) => m.WeekCalendar));
const MeetingDayView = lazyComponent(() =>
  import('../calendar/MeetingDayView').then((m) => m.MeetingDayView),
);
const CalendarRangePicker = lazyComponent(() =>
  import('../calendar/CalendarRangePicker').then((m) => m.CalendarRangePicker),
);

const MeetingChatSheet = lazyComponent(() =>
  import('../chat/MeetingChatSheet').then((m) => m.MeetingChatSheet),
);

interface MeetingBrowserProps {
  scope: MainScope | AuxiliaryScope;
  view: MeetingScopeView;
  /** Of the meetings, where the list knows types; else "". */
  type: string;
  onViewChange: (change: Partial<MeetingScopeView>) => void;
  types: MeetingTypes;
  sheets: ReturnType<typeof useMeetingSheets>;
  /** False while a meeting lies over it. */
  isShown: boolean;
  /** Records that the user has deleted on this visit. */
  deleted: readonly string[];
  /** For a list in which one's own recordings would stand. */
  onUpload?: () => void;
}

/** One of the lists, narrowed down as the reader wants it, or one of its days. */
export function MeetingBrowser({
  scope,
  view,
  type,
  onViewChange,
  types,
  sheets,
  isShown,
  deleted,
  onUpload,
}: MeetingBrowserProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const today = useBeijingToday();
  const stars = useMeetingStars();
  const openMeeting = useOpenMeeting();
  const [day, setDay] = useState(today);
  const uploads = useUploadAcceptedRevision();

  const { filters, displayMode } = view;
  const isCalendar = displayMode === 'calendar';
  const query = useMemo(
    () => normalizeMeetingListQuery({ scope, language, filters: { ...filters, type } }),
    [scope, language, filters, type],
  );
  const shownQuery = useMemo(() => {
    const oneDay = { timeMode: 'custom', customStartDate: day, customEndDate: day } as const;
    return isCalendar ? { ...query, filters: { ...query.filters, ...oneDay } } : query;
  }, [query, isCalendar, day]);

  const isReady = scope !== 'all' || types.status === 'ready';
  const list = useMeetingList(shownQuery, {
    isReady,
    isShown,
    changes: stars.changes,
    reloads: sheets.reloads + uploads,
  });
  const meetings = useShownMeetings(scope, list.snapshot, stars.memberships, deleted);
  const days = useMemo(() => groupByDay(meetings), [meetings]);
  const { box, month } = useMeetingPlace({ listKey: list.key, rows: days, isShown });
  useDockPlace(box, isShown);

  const changeFilters = (next: Partial<ViewFilters>) => onViewChange({ filters: { ...filters, ...next } });
  const chooseTime = (timeMode: MeetingTimeMode) => {
    if (timeMode === 'custom') sheets.openSheet('date');
    else changeFilters({ timeMode, customStartDate: '', customEndDate: '' });
  };
  // In one's own list a row goes with its star.
  const tapStar = useStarTaps(stars, scope === 'mine');
  const chooseDay = (next: string) => {
    if (isMeetingDate(next)) setDay(next);
  };

  const tools = useRef<HTMLDivElement>(null);
  const changeDisplay = (next: MeetingScopeView['displayMode']) => {
    // The button goes with its row; whoever pressed it by key goes on from there.
    if (tools.current?.contains(document.activeElement)) tools.current.focus({ preventScroll: true });
    onViewChange({ displayMode: next });
  };

  const content =
    isReady || types.status === 'loading' ? (
      <MeetingList
        of={list}
        days={days}
        isOneDay={isCalendar}
        pending={stars.pending}
        onOpen={openMeeting}
        onStar={tapStar}
        onUpload={onUpload}
      />
    ) : (
      <MeetingTypesMissing onReload={types.retry} />
    );
  return (
    <>
      <div
        ref={tools}
        className="meeting-browser__tools"
        role="group"
        aria-label={t('meeting.filter.time')}
        tabIndex={-1}
      >
        {isCalendar ? (
          <LazyPart ifFails="line">
            <WeekCalendar
              query={query}
              selectedDate={day}
              onDateSelect={chooseDay}
              onList={() => changeDisplay('list')}
              ready={isReady}
            />
          </LazyPart>
        ) : (
          <MeetingToolbar
            timeMode={filters.timeMode}
            onTimeChange={chooseTime}
            month={month}
            onOpenCalendar={() => {
              setDay(today);
              changeDisplay('calendar');
            }}
          />
        )}
      </div>
      <div ref={box} className="meeting-browser__body">
        {isCalendar ? (
          <LazyPart>
            <MeetingDayView day={day} onDayChange={chooseDay}>
              {content}
            </MeetingDayView>
          </LazyPart>
        ) : (
          content
        )}
      </div>
      <LazyPart ifFails="line">
        {isShown && (
          <MeetingChatSheet
            records={meetings}
            scheduleRecords={stars.memberships}
            scope={scope}
            hidden={!!sheets.opened || !isReady}
            filters={query.filters}
            catalog={readMeetingCatalog(language)}
          />
        )}
      </LazyPart>
      <LazyPart onClose={sheets.closeSheet}>
        {sheets.dayRound > 0 && (
          <CalendarRangePicker
            key={sheets.dayRound}
            visible={sheets.opened === 'date'}
            query={query}
            ready={isReady}
            initialMonth={month}
            startValue={filters.customStartDate}
            endValue={filters.customEndDate}
            onApply={sheets.applyDays}
            onClose={sheets.closeSheet}
          />
        )}
      </LazyPart>
    </>
  );
}
