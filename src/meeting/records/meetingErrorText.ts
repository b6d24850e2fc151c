import { recordOf } from '~/app/base/records/read';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import { translate } from '~/i18n/translate';
import {
  MEETING_NUMBER_MISSING,
  MEETING_RECORD_NOT_FOUND,
  MEETING_REQUEST_TIMEOUT,
  MEETING_TIME_CONTEXT_CHANGED,
  MEETING_TIME_MISSING,
} from './MeetingServiceError';

const DATA_EXTRACTION_LIMIT = 20012;

const KEYS_BY_CODE: Record<string, string> = {
  [MEETING_RECORD_NOT_FOUND]: 'meeting.detail.notFound',
  [MEETING_TIME_CONTEXT_CHANGED]: 'meeting.error.timeContextChanged',
  [MEETING_REQUEST_TIMEOUT]: 'meeting.error.timeout',
  [MEETING_NUMBER_MISSING]: 'meeting.create.numberMissing',
  [MEETING_TIME_MISSING]: 'meeting.create.timeMissing',
};

/** The service has no code for accounts that it doesn't serve, such as those with a foreign phone number. */
const ACCOUNT_RESTRICTION_PATTERNS = [
  /手机号|电话号码|区号|国家码|国际冠码|号码前缀/,
  /(?:国外|境外|海外|国际).*(?:号码|电话)/,
  /账[号户].*(?:不支持|未开通|受限|限制|无权|(?:无|没有).*权限)/,
  /\b(?:phone|mobile)\s*(?:number|no\.?)(?![a-z])|\b(?:country|dial(?:ing)?)\s*code/i,
  /account.*(?:not supported|unsupported|restricted|disabled|not enabled|not available)/i,
];

function isAccountRestriction(failure: unknown): boolean {
  const { message, responseData } = recordOf(failure);
  const { bizMsg, msg, message: replied } = recordOf(responseData);
  return [failure, message, responseData, bizMsg, msg, replied].some((value) => {
    if (typeof value !== 'string') return false;
    const forms = [value.replace(/\s+/g, ' ').trim(), value.replace(/\s/g, '')];
    return ACCOUNT_RESTRICTION_PATTERNS.some((pattern) => forms.some((form) => pattern.test(form)));
  });
}

function keyFor(failure: unknown, fallback: string): string {
  if (isNetworkFailure(failure)) return 'meeting.error.network';
  const { responseData, errorCode, code } = recordOf(failure);
  const reply = recordOf(responseData);
  const serviceCode = reply.errorCode ?? reply.code ?? errorCode ?? code;
  if (Number(serviceCode) === DATA_EXTRACTION_LIMIT) return 'meeting.error.dataExtractionLimit';
  const known = KEYS_BY_CODE[String(code)];
  if (known) return known;
  return isAccountRestriction(failure) ? 'meeting.error.accountUnsupported' : fallback;
}

/** What the user is told of a failure; the fallback says what he was about to do. */
export const meetingErrorText = (failure: unknown, fallbackKey = 'meeting.error.load'): string =>
  translate(keyFor(failure, fallbackKey));
