import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import { useKeyboardSafeArea } from '~/app/host/page/useKeyboardSafeArea';
import { SessionRowMenu } from '~/chat/history/rows/SessionRowMenu';
import { IconButton } from '~/ui/controls/IconButton';
import { StatusPanel } from '~/ui/StatusPanel';
import { useReturn } from '~/ui/useReturn';
import { NewChatComposer } from '../chat/composer/NewChatComposer';
import { GroupChatPage } from '../chat/GroupChatPage';
import { useWorkSocket } from '../data/live/useWorkSocket';
import { idOfChat } from '../data/records/idOfChat';
import { isMissing } from '../data/requests/workRequest';
import { useCreateChat } from '../data/scope/useCreateChat';
import { useScrollRestore } from '../data/scope/useScrollRestore';
import { useWorkNavigation } from '../data/scope/useWorkNavigation';
import {
  chatPath,
  forgetChat,
  forgetProjectScope,
  projectPath,
  projectScopeKey,
  useScopedState,
  useWorkScope,
} from '../data/scope/workScope';
import { WorkNavigationDrawer } from '../drawer/WorkNavigationDrawer';
import { WorkHeader } from '../frame/WorkHeader';
import { WorkStateGate } from '../frame/WorkStateGate';
import { ProjectTabs, type ProjectTab } from './ProjectTabs';
import { useCompletionViewed } from './useCompletionViewed';
import { useProjectData } from './useProjectData';

interface WorkProjectPageProps {
  projectId: string;
  /** "" for the project itself. */
  chatId: string;
}

/** A project, or one of its chats under the project's roof. */
export function WorkProjectPage({ projectId, chatId }: WorkProjectPageProps) {
  const { t } = useTranslation();
  const { state: routeState, search } = useLocation();
  const navigate = useNavigate();
  const { open, back } = useWorkNavigation();
  const scope = useWorkScope();
  const screen = useRef<HTMLDivElement>(null);
  const data = useProjectData(projectId);
  const { project, ledger, activity, files, reload } = data;
  const [tab, setTab] = useScopedState<ProjectTab>(projectScopeKey(projectId, 'tab'), 'activity');
  const [isAdding, setIsAdding] = useState(false);
  /** Where the button stands whose menu is open. */
  const [menuAt, setMenuAt] = useState<DOMRect>();
  const { createChat, isCreating } = useCreateChat();
  useKeyboardSafeArea();
  useReturn(reload);
  // A chat listens by itself.
  const follow = async () => !(await reload()).includes(undefined);
  useWorkSocket(chatId ? '' : projectId, follow, { quietFirstOpen: true });

  const shown = { activity, chats: ledger, files, members: ledger }[tab];
  const isShown = !chatId && project.data?.id === projectId && !!shown.data && !shown.error;
  useScrollRestore(screen, '.orvex-work-list', projectScopeKey(projectId, `scroll:${tab}`), isShown);
  useCompletionViewed(data, isShown);

  const isProjectMissing = isMissing(project.error);
  const [isChatMissing, setIsChatMissing] = useState(false);
  const isThere = !!project.data && !project.error;
  useEffect(() => {
    if (isProjectMissing) forgetProjectScope(scope, projectId);
    else if (isChatMissing) forgetChat(scope, projectId, chatId);
    else if (isThere) scope.set('lastRoute', chatId ? chatPath(projectId, chatId) : projectPath(projectId));
  }, [isProjectMissing, isChatMissing, isThere, scope, projectId, chatId]);

  const openChat = (id: string, options?: { native?: boolean }) => open(chatPath(projectId, id), options);
  const choose = (action: 'chat' | 'member') => {
    setMenuAt(undefined);
    if (action === 'chat') return void createChat(projectId);
    setTab('members');
    return setIsAdding(true);
  };
  const chat = ledger.data?.group_chats?.find((one) => idOfChat(one) === chatId);
  const name = project.data?.name;
  const isNew =
    recordOf(routeState).workCreation === true || new URLSearchParams(search).get('workCreation') === '1';

  if (isProjectMissing || isChatMissing) {
    const onward = isProjectMissing
      ? {
          label: t('work.projectList'),
          onClick: () => void navigate('/work', { replace: true, state: { workList: true } }),
        }
      : {
          label: t('work.enterProject'),
          onClick: () =>
            void navigate(projectPath(projectId), { replace: true, state: routeState as object }),
        };
    return (
      <div className="orvex-work">
        <WorkHeader
          title={isProjectMissing ? t('work.projectDetails') : t('work.chats')}
          subtitle={isProjectMissing ? undefined : name}
          back={() => back(isProjectMissing ? '/work' : projectPath(projectId))}
        />
        <StatusPanel
          title={isProjectMissing ? t('work.projectMissing') : t('work.chatMissing')}
          actions={[onward]}
        />
      </div>
    );
  }
  return (
    <div ref={screen} className="orvex-work orvex-work-project">
      <WorkHeader
        title={chatId ? chat?.name || t('work.chats') : name || t('work.projectDetails')}
        subtitle={chatId ? name : undefined}
        back={() => back(chatId ? projectPath(projectId) : '/work')}
        action={
          chatId ? (
            <IconButton
              icon="file"
              label={t('work.details')}
              onClick={() => void open(`${chatPath(projectId, chatId)}/details`)}
            />
          ) : (
            <IconButton
              icon="more"
              label={t('work.projectActions')}
              aria-haspopup="dialog"
              aria-expanded={!!menuAt}
              onClick={({ currentTarget }) => setMenuAt(currentTarget.getBoundingClientRect())}
            />
          )
        }
      />
      {!chatId && (
        <WorkNavigationDrawer hideTrigger projectId={projectId} onProjectsChanged={() => void reload()} />
      )}
      <WorkStateGate state={project}>
        {chatId ? (
          <GroupChatPage
            projectId={projectId}
            chatId={chatId}
            projectName={name}
            projectResource={project}
            detailMode
            creationMode={isNew}
            onMissing={() => setIsChatMissing(true)}
          />
        ) : (
          <>
            <ProjectTabs
              projectId={projectId}
              data={data}
              tab={tab}
              onTab={setTab}
              isAdding={isAdding}
              onAdding={setIsAdding}
              onOpenChat={openChat}
            />
            <NewChatComposer
              projectId={projectId}
              projectResource={project}
              onCreated={() => void reload()}
              onSelect={openChat}
            />
          </>
        )}
      </WorkStateGate>
      {menuAt && (
        <SessionRowMenu
          title={t('work.projectActions')}
          row={menuAt}
          entries={[
            { action: 'chat', label: t('work.newGroupChat'), isDisabled: isCreating },
            { action: 'member', label: t('work.addMember') },
          ]}
          onChoose={choose}
          onClose={() => setMenuAt(undefined)}
        />
      )}
    </div>
  );
}
