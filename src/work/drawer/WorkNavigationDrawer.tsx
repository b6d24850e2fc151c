import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { recordOf, textOf } from '~/app/base/records/read';
import { IconButton } from '~/ui/controls/IconButton';
import { useHostLeftButton } from '~/ui/header/useRouteAppHeader';
import type { WorkProject } from '../data/records/WorkRecords';
import { invalidateNavigationEntries } from '../data/requests/workRequestCache';
import { openWorkPath, useWorkNavigation } from '../data/scope/useWorkNavigation';
import {
  forgetProjectScope,
  projectPath,
  useScopedState,
  useWorkBlocked,
  useWorkScope,
  useWorkUserId,
} from '../data/scope/workScope';
import { WorkProjectSearch } from '../frame/WorkProjectSearch';
import { WorkDrawerPanel } from './WorkDrawerPanel';
import { hasHostDrawer, postWorkDrawer } from './workDrawerHost';

interface WorkNavigationDrawerProps {
  projects?: WorkProject[];
  projectId?: string;
  onProjectsChanged: () => void;
  /** Another screen leads to the drawer; this one only listens to the host's. */
  hideTrigger?: boolean;
}

const WORK_PATH = /^\/work(\/project\/.+|\/chat\/.+)?$/;

/** Lets the host's drawer, which knows nothing of this page, say where the user wants to go. */
function useHostDrawer(projectId: string, onProjectsChanged: () => void): boolean {
  const [isThere] = useState(hasHostDrawer);
  const scope = useWorkScope();
  const navigate = useNavigate();
  const location = useLocation();
  const accountId = useWorkUserId() ?? '';
  const isBlocked = useWorkBlocked();
  const isActive = isThere && !isBlocked;

  const take = useEffectEvent((detail: Record<string, unknown>) => {
    const { action, type, item } = detail;
    if (action === 'changed') {
      const { id, scope: kind } = recordOf(item);
      if (type === 'delete' && kind !== 'chat' && id) forgetProjectScope(scope, textOf(id));
      invalidateNavigationEntries();
      onProjectsChanged();
      return;
    }
    const [path, search] = textOf(detail.path).split('?');
    if ((action !== 'navigate' && action !== 'preview') || !WORK_PATH.test(path)) return;
    postWorkDrawer({ action: 'close' });
    if (action === 'navigate' && new URLSearchParams(search).get('workSearch') === '1') {
      const query = new URLSearchParams(location.search);
      query.set('workSearch', '1');
      void navigate({ ...location, search: String(query) }, { state: location.state as unknown });
    } else openWorkPath(navigate, location, textOf(detail.path));
  });
  useEffect(() => {
    if (!isActive) return undefined;
    postWorkDrawer({ action: 'state', enabled: true, projectId, accountId });
    const listen = ({ detail }: CustomEventInit<unknown>) => take(recordOf(detail));
    window.addEventListener('work:drawer-action', listen);
    return () => {
      window.removeEventListener('work:drawer-action', listen);
      postWorkDrawer({ action: 'state', enabled: false });
    };
  }, [isActive, projectId, accountId]);
  return isThere;
}

/** The way around the work area: the button that opens it, and the drawer where the host has none. */
export function WorkNavigationDrawer({
  projects,
  projectId = '',
  onProjectsChanged,
  hideTrigger = false,
}: WorkNavigationDrawerProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const location = useLocation();
  const { open } = useWorkNavigation();
  const isHosts = useHostDrawer(projectId, onProjectsChanged);
  const [isOpen, setIsOpen] = useScopedState('drawerOpen', false);
  const [isSearching, setIsSearching] = useState(false);
  const query = new URLSearchParams(location.search);
  const isSearchAsked = query.get('workSearch') === '1';

  const openDrawer = () => {
    if (!isHosts) return setIsOpen(true);
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    return postWorkDrawer({ action: 'open' });
  };
  useHostLeftButton(hideTrigger ? undefined : openDrawer, 'menu');
  const go = (path: string) => {
    setIsOpen(false);
    setIsSearching(false);
    open(path);
  };
  const closeSearch = (reason?: 'select') => {
    setIsSearching(false);
    if (!isSearchAsked || reason) return;
    query.delete('workSearch');
    const state = location.state as unknown;
    void navigate({ ...location, search: String(query) }, { replace: true, state });
    openDrawer();
  };

  const hasSearch = isSearchAsked || (isOpen && !isHosts && isSearching);
  return (
    <>
      {!hideTrigger && <IconButton icon="menu" label={t('work.openWorkDrawer')} onClick={openDrawer} />}
      {hasSearch && (
        <WorkProjectSearch projects={projects} onClose={closeSearch} onSelect={(id) => go(projectPath(id))} />
      )}
      {isOpen &&
        !isHosts &&
        !hasSearch &&
        createPortal(
          <WorkDrawerPanel
            projectId={projectId}
            onClose={() => setIsOpen(false)}
            onSearch={() => setIsSearching(true)}
            onNavigate={go}
            onProjectsChanged={onProjectsChanged}
          />,
          document.body,
        )}
    </>
  );
}
