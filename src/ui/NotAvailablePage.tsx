import { useStepBack } from '~/app/host/navigation/useStepBack';
import { translate } from '~/i18n/translate';
import { HeaderPage } from './header/HeaderPage';
import { StatusPanel } from './StatusPanel';

/** A screen whose outline stands, with its first lines. */
const UnfinishedScreen = () => (
  <svg
    width="72"
    height="88"
    viewBox="0 0 72 88"
    fill="none"
    stroke="currentColor"
    strokeWidth="2"
    strokeLinecap="round"
    aria-hidden="true"
  >
    <rect x="8" y="4" width="56" height="80" rx="10" strokeDasharray="5 6" />
    <rect x="18" y="18" width="36" height="16" rx="4" fill="var(--orvex-accent-soft)" stroke="none" />
    <path d="M19 46h22M19 56h14" stroke="var(--orvex-accent)" />
  </svg>
);

/** Says so openly where a screen doesn't exist yet. */
export function NotAvailablePage() {
  const leave = useStepBack();
  return (
    <HeaderPage title={translate('NotRelease')} onBack={leave}>
      <StatusPanel
        picture={<UnfinishedScreen />}
        title={translate('NotRelease')}
        text={translate('FeatureUnderConstruction')}
        actions={[{ label: translate('Back'), onClick: leave, primary: true }]}
      />
    </HeaderPage>
  );
}
