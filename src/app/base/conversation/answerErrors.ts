/*
 * Holds the codes by which an answer fails, the message for each and the codes that allow another
 * try. The messages are written as functions and become getters on the exported map, so reading an
 * entry translates it at that moment. Property keys are strings, so 504 and '504' find the same
 * entry. A code that isn't listed gives undefined, and the caller needs a fallback such as
 * DEFAULT.
 */
import { translate } from '~/i18n/translate';

/** Codes by which an answer or its request fails. */
export const ERROR_CODE_MAP = {
  ERROR_API_TIMEOUT_OTHER: '-2',
  ERROR: '-1',
  SUCCESS: '0',
  ERROR_API_TIMEOUT: '1',
  ERROR_FUSE_BREAK: '2',
  ERROR_FUSE_BREAK_DEEPTHINK: '12',
  ERROR_FUSE_BREAK_DEEPSEARCH: '13',
  ERROR_AUDIT: '3',
  ERROR_EXCEED_LENGTH: '4',
  ERROR_INVALID_USER: '5',
  ERROR_ORVEX_PERMISSION: '6',
  HTTP_ERROR_504: 504,
  DOM_ABORT_ERROR: 'AbortError',
  ERROR_WS_EMPTY_DATA: '2100',
  ERROR_CHATEXCEL_EXPIRED: 409,
  ERROR_CHATFILE_EMPTY_DATA: '1101',
  ERROR_QELM_INVALID_USER: '8',
} as const;

/**
 * Functions rather than texts: a text would be translated once, when the module loads, and keep
 * that language from then on.
 */
const messages = {
  DEFAULT: () => translate('ErrorDefault'),
  UNKNOWN_INTENTION: () => translate('ErrorUnknown'),
  '1': () => translate('ErrorTimeout'),
  '-1': () => translate('ErrorTimeout'),
  '-2': () => translate('ErrorTimeout'),
  504: () => translate('ErrorTimeout'),
  '2100': () => translate('ErrorTimeout'),
  '2': () => translate('ErrorFuse'),
  '12': () => translate('ErrorFuseDeepThink'),
  '13': () => translate('ErrorFuseDeep'),
  '3': () => translate('ErrorAudit'),
  '4': () => translate('maxInput'),
  '5': () => translate('orvexExpired', { buttonFlag: translate('orvex403last') }),
  '6': () => translate('ErrorUser'),
  AbortError: () => translate('ErrorAbort'),
  409: () => translate('ErrorDocExpired'),
  '1101': () => translate('ErrorDocchat'),
  Illegal: () => translate('IllegalAnswer'),
  STREAM_ERROR: () => translate('StreamError'),
  HTTP_NETWORK_ERROR: () => translate('orvex403', { buttonFlag: translate('orvex403last') }),
};

/** What the user reads for a code. Each look-up translates, so that a message follows the language. */
export const ERROR_MESSAGE_MAP = {} as { readonly DEFAULT: string } & Readonly<
  Record<string | number, string | undefined>
>;
// Each function becomes the getter of its code. With no setter, assigning to an entry throws in
// module code. Spreading the map would call all the getters and freeze the texts in the current
// language, so pass the map itself around.
for (const [code, get] of Object.entries(messages)) {
  Object.defineProperty(ERROR_MESSAGE_MAP, code, { get, enumerable: true });
}

/** Answers that failed with these codes offer another try. */
export const RETRYABLE_ERROR_MAP: Readonly<Record<string | number, true | undefined>> = {
  AbortError: true,
  '1': true,
  '-2': true,
  504: true,
  '2100': true,
  '1101': true,
};
