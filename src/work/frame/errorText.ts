import { translate } from '~/i18n/translate';

/** The service says in words what is wrong; of a broken connection there are only the browser's. */
export const errorText = (error: unknown, otherwise = translate('work.loadFailed')): string =>
  (error instanceof Error && !(error instanceof TypeError) && error.message) || otherwise;
