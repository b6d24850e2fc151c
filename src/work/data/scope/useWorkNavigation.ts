import { useCallback, useLayoutEffect, useMemo, useRef } from 'react';
import { type Location, type NavigateFunction, useLocation, useNavigate } from 'react-router';
import { isRecord, recordOf } from '~/app/base/records/read';
import { openOrvexPage } from '~/app/host/hostBridge';
import { leavePage } from '~/app/host/navigation/pageNavigation';

interface OpenWorkOptions {
  state?: object;
  /** False keeps it within the application. */
  native?: boolean;
}

const DETAIL = /^\/work\/(project\/[^/?#]+|chat\/[^/?#]+\/[^/?#]+(\/details)?)(\?[^#]*)?$/;

function openAsPage(path: string, state: object | undefined): boolean {
  if (!DETAIL.test(path)) return false;
  const [pathname, search = ''] = path.split('?');
  const query = new URLSearchParams(search);
  query.set('orvexWorkDetailPage', '1');
  if (recordOf(state).workCreation) query.set('workCreation', '1');
  const [page] = window.location.href.split('#');
  return openOrvexPage({ mainUrl: `${page}#${pathname}?${query}`, whiteThemeMark: '0' });
}

/** Opens a screen of the work area: a project or a chat as a page of its own, where the host has such pages. */
export function openWorkPath(
  navigate: NavigateFunction,
  location: Location,
  path: string,
  { state, native }: OpenWorkOptions = {},
): boolean {
  const query = new URLSearchParams(location.search);
  const isSearching = query.has('workSearch');
  query.delete('workSearch');
  const search = isSearching ? (query.size ? `?${query}` : '') : location.search;
  const { pathname, hash, key } = location;
  if (isSearching)
    void navigate({ pathname, search, hash }, { replace: true, state: location.state as unknown });
  if (native !== false && openAsPage(path, state)) return true;
  void navigate(path, { state: { ...state, workDetailSource: { pathname, search, hash, key } } });
  return false;
}

export function useWorkNavigation() {
  const navigate = useNavigate();
  const location = useLocation();
  const latest = useRef({ navigate, location });
  useLayoutEffect(() => {
    latest.current = { navigate, location };
  });
  const open = useCallback(
    (path: string, options?: OpenWorkOptions) =>
      openWorkPath(latest.current.navigate, latest.current.location, path, options),
    [],
  );
  /** `fallback` is where a page leads that nobody came to from the work area. */
  const back = useCallback((fallback: string) => {
    const { navigate: go, location: here } = latest.current;
    const source = recordOf(recordOf(here.state).workDetailSource);
    if (isRecord(source) && String(source.pathname ?? '').startsWith('/work')) return void go(-1);
    const isOwnPage =
      new URLSearchParams(here.search).get('orvexWorkDetailPage') === '1' || window.__orvexPageBackOverride;
    if (isOwnPage && leavePage()) return undefined;
    return void go(fallback, { replace: true, state: { workList: true } });
  }, []);
  return useMemo(() => ({ open, back }), [open, back]);
}
