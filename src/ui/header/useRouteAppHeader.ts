import { createContext, useContext, useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { setShowAccountIcon, setShowMenuIcon } from '~/app/host/hostBridge';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { isRouteHeaderVisible, ROUTE_HEADER_EVENT } from './routeHeaderSwitch';

declare global {
  interface Window {
    /** Called by the host when the left button of its title bar is tapped. */
    clickMenuIcon?: () => void;
  }
}

export interface PageHeader {
  title: string;
  onBack?: () => void;
  /** Of the page container, which shows through while a screen loads or bounces. */
  backgroundColor?: string;
  /** How much of the host's title bar the screen takes: the title and the left button, all of it, or nothing. */
  nativeMode?: 'title' | 'full' | 'none';
  /** False leaves the host's title bar to the screen on top. */
  enabled?: boolean;
}

/** Set by a layout that draws the header for its screens. */
export const RouteAppHeaderShellContext = createContext<{ showRouteAppHeader: boolean } | null>(null);

function subscribeHeaderSwitch(listener: () => void): () => void {
  window.addEventListener(ROUTE_HEADER_EVENT, listener);
  return () => window.removeEventListener(ROUTE_HEADER_EVENT, listener);
}

/** What the host's left button shows: the way back, or a menu. */
type LeftIcon = 'back' | 'menu';

interface MenuButtonUser {
  onTap: () => void;
  icon: LeftIcon;
  /** Who had the button before; screens stay mounted under others and want it back. */
  earlier?: () => void;
}

const menuButtonUsers = new Set<MenuButtonUser>();

function showLeftIcon(): void {
  const user = [...menuButtonUsers].find(({ onTap }) => onTap === window.clickMenuIcon);
  setShowMenuIcon(user?.icon === 'back' ? '0' : '1');
}

function takeMenuButton(onTap: () => void, icon: LeftIcon): () => void {
  const user: MenuButtonUser = { onTap, icon, earlier: window.clickMenuIcon };
  menuButtonUsers.add(user);
  window.clickMenuIcon = onTap;
  showLeftIcon();
  return () => {
    menuButtonUsers.delete(user);
    if (window.clickMenuIcon === onTap) window.clickMenuIcon = user.earlier;
    // A screen may leave from under another one, which must not hand the button back to it later.
    for (const other of menuButtonUsers) if (other.earlier === onTap) other.earlier = user.earlier;
    showLeftIcon();
  };
}

/** Takes the left button of the host's title bar, where the host draws one, for as long as there is something to do. */
export function useHostLeftButton(onTap: (() => void) | undefined, icon: LeftIcon): void {
  const isDrawnHere = useSyncExternalStore(subscribeHeaderSwitch, isRouteHeaderVisible);
  const isWanted = !!onTap && !isDrawnHere;
  const tap = useEffectEvent(() => onTap?.());
  useEffect(() => (isWanted ? takeMenuButton(() => tap(), icon) : undefined), [isWanted, icon]);
}

/** The screen underneath has its title back when the one on top leaves. */
export function takeTitle(title: string): () => void {
  const earlier = document.title;
  setPageTitle(title);
  return () => {
    if (document.title === title) setPageTitle(earlier);
  };
}

function takeWholeBar(backgroundColor: string | undefined): () => void {
  const container = document.querySelector<HTMLElement>('.app-container.safe-area-full');
  const earlier = container?.style.backgroundColor ?? '';
  if (container && backgroundColor) container.style.backgroundColor = backgroundColor;
  setShowAccountIcon('0');
  return () => {
    if (container) container.style.backgroundColor = earlier;
    setShowAccountIcon('1');
  };
}

/** Whether the screen draws `RouteAppHeader` itself; where it doesn't, the host's title bar shows the title. */
export function useRouteAppHeader({
  title,
  onBack,
  backgroundColor,
  nativeMode = 'title',
  enabled = true,
}: PageHeader) {
  const showRouteAppHeader = useSyncExternalStore(subscribeHeaderSwitch, isRouteHeaderVisible);
  const headerManagedByShell = useContext(RouteAppHeaderShellContext) !== null;
  const mode = showRouteAppHeader || headerManagedByShell || !enabled ? 'none' : nativeMode;

  useHostLeftButton(mode === 'none' ? undefined : onBack, 'back');
  useEffect(() => (mode === 'none' ? undefined : takeTitle(title)), [mode, title]);
  useEffect(() => (mode === 'full' ? takeWholeBar(backgroundColor) : undefined), [mode, backgroundColor]);

  return { showRouteAppHeader, headerManagedByShell };
}

/** For screens that take the host's whole title bar. */
export const useNativePageHeader = (header: PageHeader) =>
  useRouteAppHeader({ backgroundColor: 'var(--orvex-page)', nativeMode: 'full', ...header });
