import { translate } from '~/i18n/translate';

export function NotAvailablePage() {
  return <div className="not-available-page">{translate('NotRelease')}</div>;
}
