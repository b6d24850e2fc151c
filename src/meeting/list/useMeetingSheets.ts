import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { translate } from '~/i18n/translate';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { showToast } from '~/ui/showToast';
import { CREATION_SCOPES, invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import type { Meeting } from '../records/Meeting';
import { resolveMeetingDateRange } from '../records/meetingDateHelpers';
import { aiMeetingRoute } from '../records/tasks/aiMeetingTask';
import {
  type MeetingSheetKind,
  type MeetingSheetResult,
  watchMeetingSheetResults,
} from '../sheet/meetingSheetResults';
import { openNativeMeetingSheet } from '../sheet/openNativeMeetingSheet';
import type { useMeetingPageView } from './useMeetingPageView';

type PageView = ReturnType<typeof useMeetingPageView>;

/** The sheets over the page, and where the reader goes once one has done its work. */
export function useMeetingSheets({ scope, view, changeView, selectScope }: PageView, isListShown: boolean) {
  const navigate = useNavigate();
  const language = useAppLanguage();
  const [opened, setOpened] = useState<MeetingSheetKind>();
  /** Each choice of days begins anew, and the last one stays until it is out of sight. */
  const [dayRound, setDayRound] = useState(0);
  /** Grows when the list has to be asked for again. */
  const [reloads, setReloads] = useState(0);

  const openSheet = (kind: MeetingSheetKind) => {
    if (kind === 'date') setDayRound((round) => round + 1);
    setOpened(kind);
  };
  /** In the phone's own sheet where it has one. */
  const openCreateSheet = (kind: 'ai' | 'upload') => {
    if (!openNativeMeetingSheet(kind, { language })) openSheet(kind);
  };
  const closeSheet = () => setOpened(undefined);

  const showScope = (next: typeof scope) => {
    closeSheet();
    if (next !== scope) {
      selectScope(next);
      return;
    }
    invalidateMeetingLists([scope]);
    setReloads((count) => count + 1);
  };
  const applyDays = (start: string, end: string) => {
    const { startDate, endDate } = resolveMeetingDateRange(start, end);
    const days = { timeMode: 'custom', customStartDate: startDate, customEndDate: endDate } as const;
    changeView({ filters: { ...view.filters, ...days } });
    closeSheet();
  };

  const tellAccepted = () => void showToast(translate('meeting.upload.accepted'));
  const tellCreated = () => void showToast(translate('meeting.created'));
  const showCreated = (kind: MeetingSheetKind, meeting: Partial<Meeting> = {}) => {
    const route = kind === 'ai' && aiMeetingRoute(meeting);
    if (!route) {
      showScope(kind === 'upload' || meeting.source === '网络资源' ? 'network' : 'ai');
      return;
    }
    closeSheet();
    void navigate(route, { state: { meeting } });
  };
  const takeCreated = (kind: MeetingSheetKind, meeting: Meeting, isCurrent: () => boolean) => {
    invalidateMeetingLists(CREATION_SCOPES);
    tellCreated();
    if (isCurrent()) showCreated(kind, meeting);
  };

  const answer = useEffectEvent((result: MeetingSheetResult) => {
    const { action, kind, origin } = result;
    // Over an open meeting the dock leads away by itself.
    if (origin === 'global-upload' && (action === 'fallback' || !isListShown)) return;
    switch (action) {
      case 'date-applied':
        if (kind === 'date') applyDays(result.startDate, result.endDate);
        break;
      case 'fallback':
        openSheet(kind);
        break;
      case 'view-records':
        showScope('uploads');
        break;
      case 'view-links':
        showScope('network');
        break;
      case 'accepted':
        tellAccepted();
        break;
      case 'created':
        tellCreated();
        showCreated(kind, result.record);
        break;
      case 'closed':
        break;
    }
  });
  useEffect(() => watchMeetingSheetResults((result) => answer(result)), []);

  return {
    opened,
    dayRound,
    openSheet,
    openCreateSheet,
    closeSheet,
    applyDays,
    showScope,
    tellAccepted,
    takeCreated,
    reloads,
  };
}
