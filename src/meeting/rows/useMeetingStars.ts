import { useCallback, useEffect, useSyncExternalStore } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import {
  type MeetingStars,
  readMeetingStars,
  refreshMeetingStars,
  toggleMeetingStar,
  watchMeetingStars,
} from '../data/stars/meetingStars';
import type { Meeting } from '../records/Meeting';
import { meetingErrorText } from '../records/meetingErrorText';

interface UsedMeetingStars extends MeetingStars {
  /** What a tap on a star does, with the words that belong to it. Always the same function. */
  toggle: (meeting: Meeting) => void;
}

/**
 * The stars of all screens of the page: complete records with `applyMembershipFlags` and `memberships`, and show those
 * as busy whose `sameMeetingKey` is in `pending`.
 */
export function useMeetingStars(): UsedMeetingStars {
  const language = useAppLanguage();
  const stars = useSyncExternalStore(watchMeetingStars, readMeetingStars);
  useEffect(() => void refreshMeetingStars(language), [language]);
  const toggle = useCallback(
    (meeting: Meeting) => {
      toggleMeetingStar(meeting, language).then(
        (change) => change?.isAdded && void showToast(translate('meeting.favorite.added')),
        (error: unknown) => void showToast(meetingErrorText(error, 'meeting.error.action')),
      );
    },
    [language],
  );
  return { ...stars, toggle };
}
