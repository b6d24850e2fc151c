import { translate } from '~/i18n/translate';

/** The service says in words what is wrong. */
export const errorText = (error: unknown, otherwise = translate('work.loadFailed')): string =>
  (error instanceof Error && error.message) || otherwise;
