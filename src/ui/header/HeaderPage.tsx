import type { ReactNode, Ref } from 'react';
import { RouteAppHeader, type RouteAppHeaderProps } from './RouteAppHeader';
import { type PageHeader, useNativePageHeader } from './useRouteAppHeader';
import './HeaderPage.css';

interface HeaderPageProps extends PageHeader, Omit<RouteAppHeaderProps, 'title' | 'onBack'> {
  /** The page draws the title bar whatever the host does: on pages that the host opens without one. */
  hasOwnHeader?: boolean;
  className?: string;
  /** The part that scrolls. */
  bodyRef?: Ref<HTMLDivElement>;
  /** Stands between the title bar and the body, and doesn't scroll. */
  bar?: ReactNode;
  /** Stands below the body, and doesn't scroll. */
  footer?: ReactNode;
  children: ReactNode;
}

/** A screen with its title bar, drawn by the page or by the host, above a body that scrolls. */
export function HeaderPage({
  backgroundColor,
  nativeMode,
  enabled,
  hasOwnHeader = false,
  className = '',
  bodyRef,
  bar,
  footer,
  children,
  ...header
}: HeaderPageProps) {
  const { title, onBack } = header;
  const native = {
    title,
    onBack,
    enabled,
    ...(backgroundColor && { backgroundColor }),
    ...(nativeMode && { nativeMode }),
  };
  const { showRouteAppHeader, headerManagedByShell } = useNativePageHeader(native);
  const drawsHeader = hasOwnHeader || (showRouteAppHeader && !headerManagedByShell);
  return (
    <div
      className={`header-page ${drawsHeader ? 'route-app-header-page' : ''} ${className}`}
      style={{ backgroundColor }}
    >
      {drawsHeader && <RouteAppHeader {...header} />}
      {bar}
      <div ref={bodyRef} className="header-page__body">
        {children}
      </div>
      {footer}
    </div>
  );
}
