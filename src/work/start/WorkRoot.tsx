import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useParams } from 'react-router';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { StatusPanel } from '~/ui/StatusPanel';
import { useUnreadPolling } from '../data/live/useUnreadPolling';
import { readWorkRole } from '../data/records/workRoles';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { currentWorkIdentity, resetWorkIdentity, subscribeWorkIdentity } from '../data/requests/workIdentity';
import { resetWorkScope, WorkScopeProvider } from '../data/scope/workScope';
import { WorkStateGate } from '../frame/WorkStateGate';
import { useIdentityCheck } from './useIdentityCheck';
import { gateOf } from './workGate';
import { WorkOverview } from './WorkOverview';
import { WorkRolePage } from './WorkRolePage';
import './WorkRoot.css';

const WorkGuidePage = lazyComponent(() => import('./WorkGuidePage').then((m) => m.WorkGuidePage));
const ProjectSettingsRoute = lazyComponent(() =>
  import('./ProjectSettingsRoute').then((m) => m.ProjectSettingsRoute),
);
const WorkProjectPage = lazyComponent(() =>
  import('../project/WorkProjectPage').then((m) => m.WorkProjectPage),
);
const GroupChatDetailsPage = lazyComponent(() =>
  import('../chat/details/GroupChatDetailsPage').then((m) => m.GroupChatDetailsPage),
);
const AgentChatPage = lazyComponent(() =>
  import('../chat/details/AgentChatPage').then((m) => m.AgentChatPage),
);

const FOCUS_MARK = 'data-orvex-work-focus';

/** Browsers draw no ring around what the screens here focus by themselves. */
function useFocusMark(): void {
  useEffect(() => {
    const root = document.documentElement;
    const earlier = root.getAttribute(FOCUS_MARK);
    root.setAttribute(FOCUS_MARK, 'none');
    return () => {
      if (earlier === null) root.removeAttribute(FOCUS_MARK);
      else root.setAttribute(FOCUS_MARK, earlier);
    };
  }, []);
}

function WorkScreen({ userId }: { userId: string }) {
  const { projectId = '', chatId = '', agentId, contextId } = useParams();
  const { pathname, key } = useLocation();
  const [isReady, setIsReady] = useState(false);
  useUnreadPolling();
  const role = readWorkRole(userId);
  const gate = gateOf({ pathname, role, isReady });
  if (gate === 'guide')
    return <WorkGuidePage key={key} guide={pathname === '/work/guide'} role={role ?? ''} />;
  if (gate === 'role') return <WorkRolePage userId={userId} onReady={() => setIsReady(true)} />;
  if (!projectId) return <WorkOverview userId={userId} />;
  const place = `${projectId} ${chatId}`;
  if (chatId && pathname.endsWith('/details'))
    return <GroupChatDetailsPage key={place} projectId={projectId} chatId={chatId} />;
  if (agentId && contextId)
    return (
      <AgentChatPage
        key={contextId}
        projectId={projectId}
        chatId={chatId}
        agentId={agentId}
        contextId={contextId}
      />
    );
  if (!chatId && pathname.endsWith('/settings'))
    return <ProjectSettingsRoute key={projectId} projectId={projectId} userId={userId} />;
  return <WorkProjectPage key={place} projectId={projectId} chatId={chatId} />;
}

/** Everything below runs for one known user; with another one it begins anew. */
export function WorkRoot() {
  const { t } = useTranslation();
  const { generation } = useSyncExternalStore(subscribeWorkIdentity, currentWorkIdentity);
  const me = useAsyncResource(workApi.me, [generation], true);
  const userId = me.data?.user_id;
  const { check, retry } = useIdentityCheck(userId, () => {
    resetWorkScope();
    resetWorkIdentity();
  });
  useFocusMark();
  useEffect(() => resetWorkIdentity, []);

  const isBlocked = check.status !== 'settled';
  const within = (content: ReactNode) => <div className="orvex-work-root">{content}</div>;
  if (!me.loading && !me.error && !userId) {
    const again = { label: t('work.retry'), onClick: () => void me.refresh() };
    return within(<StatusPanel title={t('work.identityUnavailable')} actions={[again]} />);
  }
  return within(
    <WorkStateGate state={me}>
      {userId && (
        <WorkScopeProvider key={generation} userId={userId} blocked={isBlocked}>
          <div className={`orvex-work-root__screen ${isBlocked ? 'is-hidden' : ''}`.trim()}>
            <LazyPart
              placeholder={<LoadState of={{ status: 'loading', retry }} waiting={t('work.loading')} />}
            >
              <WorkScreen userId={userId} />
            </LazyPart>
          </div>
        </WorkScopeProvider>
      )}
      {isBlocked && (
        <div className="orvex-work-root__check">
          <LoadState
            of={{ status: check.status === 'failed' ? 'failed' : 'loading', retry }}
            waiting={t('work.checkingIdentity')}
            failed={check.status === 'failed' ? check.error : undefined}
          />
        </div>
      )}
    </WorkStateGate>,
  );
}
