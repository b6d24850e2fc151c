import type { ComponentType } from 'react';

/** What a route may tell its screen; everything else a screen reads from the address itself. */
export interface ScreenProps {
  /** False while the screen stays mounted under another one: quotes and timers stop. */
  pageActive?: boolean;
  preserveChatSession?: boolean;
  originalOnly?: boolean;
  embedded?: boolean;
}

/** One function per screen: rows that share the function share the running screen. */
export type LoadScreen = () => Promise<ComponentType<ScreenProps>>;

/** Guards and layouts that the shell knows how to put around a screen. */
export type RouteWrapper =
  | 'DeactivationGate'
  | 'ScheduledTaskErrorBoundary'
  | 'ShareRouteReady'
  | 'AccountFlowLayout'
  | 'AssetsRouteLayout'
  | 'StockDetailRouteLayout';

/** One row of the route table. Each area lists its own in its routes.ts. */
export interface RouteEntry {
  /** Absolute at the top, relative inside `children`; absent on an index row and on a layout without a path. */
  path?: string;
  index?: true;
  load?: LoadScreen;
  props?: ScreenProps;
  /** The screen talks to the agent service: the chat client stands in the store before it shows. */
  client?: true;
  /** The screen shows live quotes: the market-data runtime is loaded before it shows. */
  market?: true;
  /** Replaces the history entry. */
  redirect?: string;
  wrapper?: RouteWrapper;
  children?: RouteEntry[];
}
