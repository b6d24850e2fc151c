import { translate } from '~/i18n/translate';

/** One that we don't know is shown as the service names it. */
export function workStatusText(status: string | undefined): string {
  if (!status) return translate('work.notStarted');
  return translate(`work.taskStatus.${status}`, status);
}
