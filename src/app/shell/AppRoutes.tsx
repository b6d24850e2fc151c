import { memo, Suspense } from 'react';
import { type Location, type RouteObject, useLocation, useRoutes } from 'react-router';
import { NerStockDetailLayer } from '~/app/overlay/NerStockDetailLayer';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { overChatRoutes } from '~/market/routes';
import { RouteLoading } from './RouteLoading';
import { appRoutes, buildRoutes } from './routeTable';

/** They lie in a sheet of the host or over another page, where a white panel would flash. */
const WITHOUT_PLACEHOLDER =
  /^(\/native-composer-add-page|\/native-creative-share-page|\/assets\/stock\/[^/]+\/?)$/;

function Screens({ routes, location }: { routes: RouteObject[]; location: Location }) {
  return useRoutes(routes, location);
}

function RoutedScreens({ routes, overChat }: { routes: RouteObject[]; overChat: RouteObject[] }) {
  const { pathname } = useLocation();
  return (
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
    </Suspense>
  );
}

/** Every screen of the application, by the path in the address. Another language draws all of them anew. */
export const AppRoutes = memo(function AppRoutes() {
  useAppLanguage();
  return <RoutedScreens routes={buildRoutes(appRoutes)} overChat={buildRoutes(overChatRoutes)} />;
});
