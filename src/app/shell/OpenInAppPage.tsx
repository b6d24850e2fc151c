import { useStepBack } from '~/app/host/navigation/useStepBack';
import { translate } from '~/i18n/translate';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { StatusPanel } from '~/ui/StatusPanel';

/** Stands for a screen that needs to know its reader, where only the app does. */
export const OpenInAppPage = () => (
  <HeaderPage title="Orvex" onBack={useStepBack()} hasOwnHeader>
    <StatusPanel title={translate('openInOrvexApp')} text={translate('openInOrvexAppReason')} />
  </HeaderPage>
);
