import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { useModal } from '~/ui/layer/useModal';
import { LoadState } from '~/ui/load/LoadState';
import type { WorkProject } from '../data/records/WorkRecords';
import { isListedProject, loadNavigationProjects } from '../data/requests/loadNavigationProjects';
import { usePagedWorkList } from '../data/requests/usePagedWorkList';
import { useScrollRestore } from '../data/scope/useScrollRestore';
import {
  forgetChat,
  forgetProjectScope,
  projectPath,
  useScopedState,
  useWorkBlocked,
  useWorkScope,
} from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import { MoreButton } from '../frame/MoreButton';
import { type DrawerAction, DrawerActions, type DrawerChange } from './DrawerActions';
import type { DrawerItem } from './DrawerItem';
import { DrawerProject } from './DrawerProject';
import './WorkDrawerPanel.css';
import { postWorkDrawer } from './workDrawerHost';

interface WorkDrawerPanelProps {
  /** The project that is open beside it; "" on the list of projects. */
  projectId: string;
  onClose: () => void;
  onSearch: () => void;
  onNavigate: (path: string) => void;
  onProjectsChanged?: (change: DrawerChange) => void;
  /** It fills a drawer of the host's. */
  standalone?: boolean;
}

/** All projects, and the chats of one of them. */
export function WorkDrawerPanel({
  projectId,
  onClose,
  onSearch,
  onNavigate,
  onProjectsChanged,
  standalone = false,
}: WorkDrawerPanelProps) {
  const { t } = useTranslation();
  const scope = useWorkScope();
  const isBlocked = useWorkBlocked();
  const panel = useRef<HTMLDivElement>(null);
  const [action, setAction] = useState<DrawerAction>();
  /** A new name counts until the list has another one than `before`. */
  const [changed, setChanged] = useState<Record<string, { before?: string; name?: string; isGone?: true }>>(
    {},
  );
  const list = usePagedWorkList('navigation:projects', loadNavigationProjects);
  const [chosen, setChosen] = useScopedState<string | null>('drawerExpandedProject', '');
  const modal = useModal({ label: t('work.workNavigation'), isOpen: !standalone, onClose });
  useScrollRestore(panel, '.orvex-work-drawer-projects', 'drawerScroll', !list.loading);

  const isGone = (id: string) => changed[id]?.isGone === true;
  const nameOf = ({ id = '', name }: WorkProject) =>
    (changed[id]?.before === name && changed[id]?.name) || name;
  const projects = list.items
    .filter((project) => isListedProject(project) && !isGone(project.id ?? ''))
    .map((project): WorkProject => ({ ...project, name: nameOf(project) }));
  // Until the user has chosen one, the first project shows its chats.
  const expanded = chosen === '' ? projects[0]?.id : chosen;
  const listed = list.items.find(({ id }) => id === expanded);
  const [lastExpanded, setLastExpanded] = useState(listed);
  if (listed && listed !== lastExpanded) setLastExpanded(listed);
  // New projects may have moved it to a page that isn't loaded: the user doesn't lose it by that.
  const isMoved = !listed && list.data?.has_more && expanded && !isGone(expanded);
  const moved = isMoved && lastExpanded?.id === expanded ? lastExpanded : undefined;
  const context = moved ? [{ id: moved.id, name: nameOf(moved), capabilities: moved.capabilities }] : [];

  // The host keeps its drawer in place as long as something is open in it.
  const isOccupied = !!action;
  useEffect(() => {
    if (!standalone) return undefined;
    postWorkDrawer({ action: 'lock', value: isOccupied });
    return () => postWorkDrawer({ action: 'lock', value: false });
  }, [standalone, isOccupied]);

  const openMenu = (item: DrawerItem, row: DOMRect) => setAction({ type: 'menu', item, row });
  const take = (change: DrawerChange) => {
    const { item, type } = change;
    if (type === 'rename') {
      const before = [...list.items, lastExpanded].find((project) => project?.id === item.id)?.name;
      setChanged({ ...changed, [item.id]: { before, name: change.name } });
    }
    if (type === 'delete') setChanged({ ...changed, [item.id]: { isGone: true } });
    void list.refresh();
    onProjectsChanged?.(change);
    if (type !== 'delete') return;
    if (item.scope === 'chat') {
      if (forgetChat(scope, item.projectId, item.id)) onNavigate(projectPath(item.projectId));
      return;
    }
    forgetProjectScope(scope, item.id);
    if (item.id === projectId) onNavigate('/work');
  };

  if (isBlocked) return null;
  return (
    <div className={`orvex-work-drawer-mask ${standalone ? 'is-standalone' : ''}`.trim()} onClick={onClose}>
      <section
        {...(standalone ? { 'aria-label': t('work.workNavigation') } : modal)}
        className="orvex-work-drawer"
        onClick={(event) => event.stopPropagation()}
      >
        <div ref={panel} className="orvex-work-drawer__content">
          <header>
            <h2>{t('work.work')}</h2>
            <IconButton icon="search" label={t('work.search')} onClick={onSearch} />
          </header>
          <ListRow
            className="orvex-work-drawer-list-link"
            title={t('work.projectList')}
            aria-current={projectId ? undefined : 'page'}
            onClick={() => onNavigate('/work')}
          />
          <div className="orvex-work-drawer-projects">
            {list.data && list.error !== null && (
              <LoadState isLine of={{ status: 'failed', data: projects, retry: () => void list.refresh() }} />
            )}
            {[...context, ...projects].map((project) => (
              <DrawerProject
                key={project.id}
                project={project}
                isCurrent={project.id === projectId}
                isExpanded={project.id === expanded}
                note={project.id === moved?.id ? t('work.currentExpandedProject') : undefined}
                isFallback={list.data?.fallback === true}
                isGone={isGone}
                onToggle={() => setChosen(project.id === expanded ? null : (project.id ?? null))}
                onNavigate={onNavigate}
                onMenu={openMenu}
              />
            ))}
            {!projects.length && (
              <LoadState
                of={{
                  status: list.loading ? 'loading' : list.error ? 'failed' : 'ready',
                  retry: () => void list.refresh(),
                }}
                waiting={t('work.loading')}
                failed={errorText(list.error)}
                empty={t('work.noProjects')}
              />
            )}
            {list.data?.has_more && (
              <MoreButton
                label={t('work.loadMoreProjects')}
                isLoading={list.loadingMore}
                onClick={() => void list.loadMore()}
              />
            )}
          </div>
        </div>
      </section>
      {action && (
        <div onClick={(event) => event.stopPropagation()}>
          <DrawerActions
            key={action.type}
            action={action}
            standalone={standalone}
            onAction={setAction}
            onChange={take}
          />
        </div>
      )}
    </div>
  );
}
