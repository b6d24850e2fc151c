import { type ComponentType, useState } from 'react';
import { Outlet, useLocation } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import './StackedScreens.css';

/** Keeps the assets home, once it has been shown, mounted under the pages that open from it. */
export function AssetsRouteLayout({ HomeComponent }: { HomeComponent: ComponentType<ScreenProps> }) {
  const onHome = useLocation().pathname.replace(/\/+$/, '').toLowerCase() === '/assets';
  const [homeShown, setHomeShown] = useState(onHome);
  if (onHome && !homeShown) setHomeShown(true);
  return (
    <>
      {homeShown && (
        <div
          className={`orvex-assets-route-layout__home${onHome ? '' : ' is-inactive'}`}
          aria-hidden={!onHome || undefined}
          data-assets-route-home
        >
          <HomeComponent pageActive={onHome} />
        </div>
      )}
      <div
        className="orvex-assets-route-layout__child"
        hidden={onHome}
        aria-hidden={onHome || undefined}
        data-assets-route-child
      >
        <Outlet />
      </div>
    </>
  );
}
