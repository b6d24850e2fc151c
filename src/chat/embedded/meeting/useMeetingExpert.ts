import { getCachedMeetingExpert, loadMeetingExpert } from '~/chat/composer/pickers/experts/meetingExpert';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { useLoad } from '~/ui/load/useLoad';

/** The expert who answers about meetings, in the language of the screen; at first the one seen last. */
export function useMeetingExpert(isWanted: boolean) {
  const language = useAppLanguage();
  const expert = useLoad(isWanted && language, () => loadMeetingExpert(language));
  if (!isWanted) return null;
  return expert.data ?? getCachedMeetingExpert(language);
}
