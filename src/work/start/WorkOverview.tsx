import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useKeyboardSafeArea } from '~/app/host/page/useKeyboardSafeArea';
import { IconButton } from '~/ui/controls/IconButton';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { StatusPanel } from '~/ui/StatusPanel';
import { useReturn } from '~/ui/useReturn';
import type { WorkProject } from '../data/records/WorkRecords';
import { isListedProject, loadNavigationProjects } from '../data/requests/loadNavigationProjects';
import { usePagedWorkList } from '../data/requests/usePagedWorkList';
import { useCreateChat } from '../data/scope/useCreateChat';
import { useScrollRestore } from '../data/scope/useScrollRestore';
import { useWorkNavigation } from '../data/scope/useWorkNavigation';
import { projectPath, useScopedState } from '../data/scope/workScope';
import { WorkNavigationDrawer } from '../drawer/WorkNavigationDrawer';
import { MoreButton } from '../frame/MoreButton';
import { WorkHeader } from '../frame/WorkHeader';
import { WorkProjectSearch } from '../frame/WorkProjectSearch';
import { WorkStateGate } from '../frame/WorkStateGate';
import { CreateProjectChooser } from './CreateProjectChooser';
import { ProjectCard } from './ProjectCard';
import { OVERVIEW_FIRST_MESSAGE, type OverviewFirstMessage } from './overviewFirstMessage';
import { ProjectRowMenu } from './ProjectRowMenu';
import './WorkOverview.css';

const ProjectEditor = lazyComponent(() => import('./ProjectEditor').then((m) => m.ProjectEditor));

/** All projects of the user, and the ways to a new one. */
export function WorkOverview({ userId }: { userId: string }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { search } = useLocation();
  const { open } = useWorkNavigation();
  const { createChat } = useCreateChat();
  const stepBack = useStepBack();
  const screen = useRef<HTMLDivElement>(null);
  const list = usePagedWorkList('navigation:projects', loadNavigationProjects);
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  const [query, setQuery] = useScopedState('overviewQuery', '');
  const [layer, setLayer] = useState<'search' | 'choice' | 'editor'>();
  const [menuOf, setMenuOf] = useState<WorkProject>();
  const close = () => setLayer(undefined);
  useKeyboardSafeArea();
  useReturn(list.refresh);
  useScrollRestore(screen, '.orvex-work-list', 'overviewScroll', !!list.data);

  const [begun] = useScopedState<OverviewFirstMessage | null>(OVERVIEW_FIRST_MESSAGE, null);
  useEffect(() => {
    if (begun?.sent && !begun.identity.signal.aborted)
      void navigate('/work/new/conversation', { state: { workDraftKey: begun.key } });
  }, [begun, navigate]);

  const known = list.items.filter(({ id = '' }) => !deleted.includes(id));
  const shown = known.filter(isListedProject);
  const openProject = (id: string) => void open(projectPath(id));
  const isShortcut = new URLSearchParams(search).get('orvexMenuShortcut') === '1';
  const back = () => {
    if (!nativeGoBack()) stepBack();
  };

  return (
    <div ref={screen} className="orvex-work">
      <WorkHeader
        title={t('work.projectList')}
        back={isShortcut ? back : undefined}
        left={
          !isShortcut && (
            <WorkNavigationDrawer projects={known} onProjectsChanged={() => void list.refresh()} />
          )
        }
        action={
          <>
            <IconButton
              icon="search"
              label={t('work.openProjectSearch')}
              onClick={() => setLayer('search')}
            />
            <IconButton icon="add" label={t('work.newProject')} onClick={() => setLayer('choice')} />
          </>
        }
      />
      <WorkStateGate
        state={list}
        placeholder={
          <div className="orvex-work-body">
            <Placeholder kind="cards" count={4} />
          </div>
        }
      >
        <div className="orvex-work-body orvex-work-list">
          {!!list.error && (
            <LoadState
              isLine
              of={{ status: 'failed', retry: () => void list.refresh() }}
              failed={t('work.refreshFailedRetry')}
            />
          )}
          {shown.map((project) => (
            <div key={project.id} className="orvex-work-overview-row">
              <ProjectCard project={project} onOpen={() => openProject(project.id ?? '')} />
              <IconButton
                icon="more"
                className="orvex-work-overview-more"
                label={t('work.moreProjectActionsNamed', { name: project.name ?? '' })}
                title={t('work.moreProjectActions')}
                aria-haspopup="dialog"
                aria-expanded={menuOf?.id === project.id}
                onClick={() => setMenuOf(project)}
              />
            </div>
          ))}
          {!shown.length && (
            <StatusPanel
              title={t('work.noProjects')}
              actions={[{ label: t('work.createFirst'), onClick: () => setLayer('choice'), primary: true }]}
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
      </WorkStateGate>

      {menuOf && (
        <ProjectRowMenu
          key={menuOf.id}
          project={menuOf}
          userId={userId}
          onDeleted={(id) => setDeleted([...deleted, id])}
          onChanged={() => void list.refresh()}
          onCreateChat={() => void createChat(menuOf.id ?? '')}
          onClose={() => setMenuOf(undefined)}
        />
      )}
      {layer === 'search' && (
        <WorkProjectSearch
          projects={known}
          query={query}
          onQuery={setQuery}
          onClose={close}
          onSelect={openProject}
        />
      )}
      <CreateProjectChooser
        visible={layer === 'choice'}
        onClose={close}
        onSelect={(way) => {
          setLayer(way === 'manual' ? 'editor' : undefined);
          if (way === 'conversation') void navigate('/work/new/conversation');
        }}
      />
      <LazyPart onClose={close}>
        {layer === 'editor' && (
          <ProjectEditor
            userId={userId}
            onClose={close}
            onCreated={(id) => {
              close();
              void list.refresh();
              openProject(id);
            }}
          />
        )}
      </LazyPart>
    </div>
  );
}
