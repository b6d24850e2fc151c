import { getHostAppVersion, supportsRouteHeader } from '~/app/host/hostVersion';
import { ROUTE_HEADER_HOSTS } from '~/app/base/settings';

export const ROUTE_HEADER_EVENT = 'orvex-route-app-header-change';

/** Chosen by hand, until the page reloads. */
let chosen: boolean | undefined;
let usual: boolean | undefined;

/** Whether the page draws the title bars; otherwise the host does. */
export function isRouteHeaderVisible(): boolean {
  if (chosen !== undefined) return chosen;
  if (usual !== undefined) return usual;
  if (ROUTE_HEADER_HOSTS.includes(window.location.hostname)) return (usual = true);
  // A host may tell its version only a while after the start: until then nothing is settled.
  const version = getHostAppVersion();
  return version ? (usual = supportsRouteHeader(version)) : false;
}

export function setRouteHeaderVisible(value: unknown): boolean {
  chosen = Boolean(value);
  window.dispatchEvent(new CustomEvent(ROUTE_HEADER_EVENT, { detail: { visible: chosen } }));
  return chosen;
}

export const toggleRouteHeader = (): boolean => setRouteHeaderVisible(!isRouteHeaderVisible());
