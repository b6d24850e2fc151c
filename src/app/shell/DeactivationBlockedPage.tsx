import { logout } from '~/app/host/hostBridge';
import { currentDeactivationScope, isDeactivationScopeCurrent } from '~/app/net/userDeactivation';
import { translate } from '~/i18n/translate';
import { RouteAppHeader } from '~/ui/header/RouteAppHeader';
import { useNativePageHeader } from '~/ui/header/useRouteAppHeader';
import { Button } from '~/ui/controls/Button';
import './DeactivationBlockedPage.css';

/** There is no way back from here, but the host's title bar has its button all the same. */
const stayHere = () => undefined;

function switchAccount(): void {
  const scope = currentDeactivationScope();
  window.dispatchEvent(new CustomEvent('orvex:account-logout'));
  // Once more, unless the first call did change the user.
  if (!logout() && isDeactivationScopeCurrent(scope)) logout();
}

/** All that a user with a cancelled account gets to see. */
export function DeactivationBlockedPage() {
  const title = translate('UserDeactivationBlockedTitle');
  const backgroundColor = 'var(--orvex-surface)';
  const { showRouteAppHeader } = useNativePageHeader({ title, onBack: stayHere, backgroundColor });
  return (
    <div className={`user-deactivation-page ${showRouteAppHeader ? 'route-app-header-page' : ''}`}>
      {showRouteAppHeader && <RouteAppHeader title={title} showBack={false} />}
      <div className="user-deactivation-page__content">
        <main className="user-deactivation-page__main">
          <h1 className="user-deactivation-page__title">{translate('UserDeactivationBlockedHeading')}</h1>
          <div className="user-deactivation-page__card">
            <p className="user-deactivation-page__desc">{translate('UserDeactivationBlockedDesc')}</p>
            <p className="user-deactivation-page__message">{translate('UserDeactivationBlockedMessage')}</p>
          </div>
        </main>
        <footer className="user-deactivation-page__footer">
          <Button kind="filled" className="user-deactivation-page__action" onClick={switchAccount}>
            {translate('UserDeactivationBlockedAction')}
          </Button>
        </footer>
      </div>
    </div>
  );
}
