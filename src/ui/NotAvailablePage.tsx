import { useLeavePage } from '~/app/host/useLeavePage';
import { translate } from '~/i18n/translate';
import { HeaderPage } from './header/HeaderPage';
import { StatusPanel } from './StatusPanel';

/** Says so openly where a screen doesn't exist yet. */
export function NotAvailablePage() {
  const leave = useLeavePage();
  return (
    <HeaderPage title={translate('NotRelease')} onBack={leave}>
      <StatusPanel
        title={translate('NotRelease')}
        text={translate('FeatureUnderConstruction')}
        actions={[{ label: translate('Back'), onClick: leave, primary: true }]}
      />
    </HeaderPage>
  );
}
