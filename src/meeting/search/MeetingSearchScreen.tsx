import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { MeetingSearchPage } from './MeetingSearchPage';

/** Another user begins anew, and so does another language: the service searches in one. */
export function MeetingSearchScreen() {
  const language = useAppLanguage();
  return <MeetingSearchPage key={`${useOwnerKey()} ${language}`} language={language} />;
}
