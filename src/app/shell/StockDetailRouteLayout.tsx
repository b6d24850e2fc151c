import { type ComponentType, Suspense, useState } from 'react';
import { Outlet, useLocation, useParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import './StackedScreens.css';

interface StockDetailRouteLayoutProps {
  StockComponent: ComponentType<ScreenProps>;
  preserveChatSession?: boolean;
}

/** Keeps the page of a security mounted under the news and reading pages that open from it. */
export function StockDetailRouteLayout({
  StockComponent,
  preserveChatSession = false,
}: StockDetailRouteLayoutProps) {
  const { zoltCode = '' } = useParams();
  const onStock = /^\/assets\/stock\/[^/]+\/?$/i.test(useLocation().pathname);
  const [shownCode, setShownCode] = useState('');
  if (onStock && shownCode !== zoltCode) setShownCode(zoltCode);
  return (
    <>
      {shownCode === zoltCode && (
        <div
          className={`stock-detail-route-layout__stock${onStock ? '' : ' is-inactive'}`}
          aria-hidden={!onStock || undefined}
        >
          <StockComponent key={zoltCode} pageActive={onStock} preserveChatSession={preserveChatSession} />
        </div>
      )}
      {!onStock && (
        <div className="stock-detail-route-layout__news">
          <Suspense>
            <Outlet />
          </Suspense>
        </div>
      )}
    </>
  );
}
