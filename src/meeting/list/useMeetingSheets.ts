import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import type { Meeting } from '../records/Meeting';
import { resolveMeetingDateRange } from '../records/meetingDateHelpers';
import { aiMeetingRoute } from '../records/tasks/aiMeetingTask';
import type { useMeetingPageView } from './useMeetingPageView';

export type MeetingSheetKind = 'date' | 'upload';

/** What a sheet of the phone's own has come to, in the window event of this name. */
const RESULT_EVENT = 'orvex:meeting-sheet-result';

type PageView = ReturnType<typeof useMeetingPageView>;

const asText = (value: unknown) => (typeof value === 'string' ? value : '');

/** The sheets over the page, and where the reader goes once one has done its work. */
export function useMeetingSheets({ scope, view, changeView, selectScope }: PageView, isListShown: boolean) {
  const navigate = useNavigate();
  const [opened, setOpened] = useState<MeetingSheetKind>();
  /** Each choice of days begins anew, and the last one stays until it is out of sight. */
  const [dayRound, setDayRound] = useState(0);
  /** Grows when the list has to be asked for again. */
  const [reloads, setReloads] = useState(0);

  const openSheet = (kind: MeetingSheetKind) => {
    if (kind === 'date') setDayRound((round) => round + 1);
    setOpened(kind);
  };
  const closeSheet = () => setOpened(undefined);

  const reload = () => {
    invalidateMeetingLists([scope]);
    setReloads((count) => count + 1);
  };
  const goTo = (next: typeof scope) => (next === scope ? reload() : selectScope(next));
  const applyDays = (start: string, end: string) => {
    const { startDate, endDate } = resolveMeetingDateRange(start, end);
    const days = { timeMode: 'custom', customStartDate: startDate, customEndDate: endDate } as const;
    changeView({ filters: { ...view.filters, ...days } });
    closeSheet();
  };

  const answer = useEffectEvent(({ detail }: CustomEventInit<unknown>) => {
    const { action, kind, origin, startDate, endDate, record } = recordOf(detail);
    const meeting = recordOf(record) as Partial<Meeting>;
    // Over an open meeting the dock leads away by itself.
    if (origin === 'global-upload' && (action === 'fallback' || !isListShown)) return;
    switch (action) {
      case 'date-applied':
        if (kind === 'date') applyDays(asText(startDate), asText(endDate));
        break;
      case 'fallback':
        if (kind === 'date' || kind === 'upload') openSheet(kind);
        break;
      case 'view-records':
        goTo('uploads');
        break;
      case 'view-links':
        goTo('network');
        break;
      case 'accepted':
        void showToast(translate('meeting.upload.accepted'));
        if (scope === 'uploads') reload();
        break;
      case 'created': {
        void showToast(translate('meeting.created'));
        const route = kind === 'ai' && aiMeetingRoute(meeting);
        if (route) void navigate(route, { state: { meeting } });
        else goTo(kind === 'upload' || meeting.source === '网络资源' ? 'network' : 'ai');
      }
    }
  });
  useEffect(() => {
    const hear = (event: Event) => answer(event as CustomEvent<unknown>);
    window.addEventListener(RESULT_EVENT, hear);
    return () => window.removeEventListener(RESULT_EVENT, hear);
  }, []);

  return { opened, dayRound, openSheet, closeSheet, applyDays, goTo, reloads };
}
