import { memo, Suspense, useEffect, useState } from 'react';
import { type Location, type RouteObject, useLocation, useRoutes } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { NerStockDetailLayer } from '~/app/overlay/NerStockDetailLayer';
import { translate } from '~/i18n/translate';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { overChatRoutes } from '~/market/routes';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { preloadLater } from '~/ui/preloadLater';
import { StatusPanel } from '~/ui/StatusPanel';
import { RouteLoading } from './RouteLoading';
import { appRoutes, buildRoutes } from './routeTable';
import { screenOf } from './screenOf';
import { useScreenFocus } from './useScreenFocus';

/** They lie in a sheet of the host or over another page, where a white panel would flash. */
const WITHOUT_PLACEHOLDER =
  /^(\/native-composer-add-page|\/native-creative-share-page|\/assets\/stock\/[^/]+\/?)$/;

/** From here a security is one tap away, and nothing stands in its place while its page loads. */
const NEAR_SECURITIES = /^\/(zoltGPT|stockHome|assets)(\/|$)/;

/** Stands beside the screen, so that it begins only when that is there: a slow phone has enough to do until then. */
function SecurityPreload() {
  const isNear = NEAR_SECURITIES.test(useLocation().pathname);
  useEffect(() => {
    const [security] = overChatRoutes;
    const { load } = security;
    if (!isNear || !load) return undefined;
    return preloadLater(screenOf(load, security).preload);
  }, [isNear]);
  return null;
}

/** Stands for a screen that failed: whatever else the page has lives on. */
function ScreenFailure({ retry }: { retry: () => void }) {
  const stepBack = useStepBack();
  const { key } = useLocation();
  const [failedKey] = useState(key);
  useEffect(() => {
    if (key !== failedKey) retry();
  }, [key, failedKey, retry]);
  return (
    <HeaderPage title={translate('Error')} onBack={stepBack}>
      <StatusPanel
        role="alert"
        title={translate('Error')}
        actions={[{ label: translate('Retry'), onClick: retry, primary: true }]}
      />
    </HeaderPage>
  );
}

function Screens({ routes, location }: { routes: RouteObject[]; location: Location }) {
  return (
    <ErrorCatcher fallback={(retry) => <ScreenFailure retry={retry} />}>
      {useRoutes(routes, location)}
    </ErrorCatcher>
  );
}

function RoutedScreens({ routes, overChat }: { routes: RouteObject[]; overChat: RouteObject[] }) {
  const { pathname } = useLocation();
  return (
    <main className="orvex-main" ref={useScreenFocus()}>
      <Suspense fallback={WITHOUT_PLACEHOLDER.test(pathname) ? null : <RouteLoading />}>
        <NerStockDetailLayer
          renderDetail={(location) => (
            <Suspense>
              <Screens routes={overChat} location={location} />
            </Suspense>
          )}
        >
          {(location) => <Screens routes={routes} location={location} />}
        </NerStockDetailLayer>
        <SecurityPreload />
      </Suspense>
    </main>
  );
}

/** Every screen of the application, by the path in the address. Another language draws all of them anew. */
export const AppRoutes = memo(function AppRoutes() {
  useAppLanguage();
  return <RoutedScreens routes={buildRoutes(appRoutes)} overChat={buildRoutes(overChatRoutes)} />;
});
