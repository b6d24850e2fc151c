import { recordOf } from '~/app/base/records/read';
import { isSessionError } from '~/app/net/sessionRecovery';
import { getAppLanguage } from '~/i18n/appLanguage';
import { translate } from '~/i18n/translate';
import { meetingErrorText } from './meetingErrorText';
import { MeetingServiceError } from './MeetingServiceError';
import { asText, isEnglishCode } from './rowValues';

/** Requests name their failures for the log, except where the service has written something. */
function wordsOf(failure: unknown): string {
  const { message, responseData } = recordOf(failure);
  const { bizMsg, msg, message: replied } = recordOf(responseData);
  const written = [bizMsg, msg, replied].map(asText).find(Boolean);
  if (written) return written;
  const isForLog = failure instanceof MeetingServiceError || /^HTTP_\d+$/.test(asText(message));
  return isForLog ? '' : asText(message);
}

/**
 * What the user is told where only the failure's own words say what is wrong with what he has written or chosen. Many of
 * them are there in Chinese alone, and those of storages in English.
 */
export function ownErrorText(failure: unknown, fallbackKey: string): string {
  // By then there is a new session, for the next try.
  if (isSessionError(failure)) return translate('meeting.error.action');
  const words = wordsOf(failure);
  const isReadable = /\p{Script=Han}/u.test(words) !== isEnglishCode(getAppLanguage());
  return meetingErrorText(failure, '') || (isReadable && words) || translate(fallbackKey);
}
