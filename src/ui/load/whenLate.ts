import { translate } from '~/i18n/translate';

/** On a dead line requests hang for minutes. */
const PATIENCE_MS = 30_000;

/**
 * Passes an answer on whenever it comes, and tells meanwhile, with an error in the reader's words, that it is late.
 * `Infinity` waits for ever.
 */
export function whenLate<Answer>(
  answer: Promise<Answer>,
  tell: (error: Error) => void,
  limitMs = PATIENCE_MS,
): Promise<Answer> {
  if (!Number.isFinite(limitMs)) return answer;
  const timer = setTimeout(() => tell(new Error(translate('timeoutReason'))), limitMs);
  return answer.finally(() => clearTimeout(timer));
}
