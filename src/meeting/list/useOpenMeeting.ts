import { useCallback } from 'react';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import type { Meeting } from '../records/Meeting';
import { meetingRoute } from '../records/meetingRoute';
import { aiMeetingRoute } from '../records/tasks/aiMeetingTask';

/** Opens a meeting in a page of its own, where the phone has such pages. Always the same function. */
export function useOpenMeeting(): (meeting: Partial<Meeting>) => void {
  const { openPage } = useOpenPage();
  return useCallback(
    (meeting: Partial<Meeting>) => {
      const route = meetingRoute(meeting);
      // The page of a task begins with what the list knows of it.
      const state = aiMeetingRoute(meeting) ? { meeting } : undefined;
      if (route) openPage(route, { independent: true, state });
    },
    [openPage],
  );
}
