import { useTranslation } from 'react-i18next';
import { Tabs } from '~/ui/controls/Tabs';
import { hasUnread } from '../data/live/unreadCounts';
import type { ProjectData } from './useProjectData';
import { UnreadDot } from '../frame/UnreadDot';
import { WorkStateGate } from '../frame/WorkStateGate';
import { DeliverableList } from '../files/DeliverableList';
import { GroupChatList } from './GroupChatList';
import { ProjectActivityLog } from './ProjectActivityLog';
import { ProjectMembers } from './ProjectMembers';
import './ProjectTabs.css';
import '../frame/workScreens.css';

export type ProjectTab = 'activity' | 'chats' | 'files' | 'members';

interface ProjectTabsProps {
  projectId: string;
  data: ProjectData;
  tab: ProjectTab;
  onTab: (tab: ProjectTab) => void;
  isAdding: boolean;
  onAdding: (isAdding: boolean) => void;
  onOpenChat: (chatId: string) => void;
}

const countOf = (page: { total?: number; items?: unknown[] } | null) =>
  page?.total ?? page?.items?.length ?? 0;

export function ProjectTabs({
  projectId,
  data,
  tab,
  onTab,
  isAdding,
  onAdding,
  onOpenChat,
}: ProjectTabsProps) {
  const { t } = useTranslation();
  const { project, members, activity, files, ledger, reload } = data;
  const chats = ledger.data?.group_chats ?? [];
  const isUnread = hasUnread(project.data ?? {}) || chats.some(hasUnread);
  const tabs = [
    { id: 'activity', label: `${t('work.activity')} ${countOf(activity.data)}` },
    {
      id: 'chats',
      label: `${t('work.chats')} ${chats.length}`,
      mark: <UnreadDot id={`work-unread-tab-${projectId}`} hasUnread={isUnread} />,
    },
    { id: 'files', label: `${t('work.projectAssets')} ${countOf(files.data)}` },
    { id: 'members', label: `${t('work.members')} ${members.data?.length ?? 0}` },
  ] as const;
  return (
    <>
      <Tabs
        label={t('work.projectDetails')}
        className="orvex-work-project-tabs"
        tabs={tabs}
        chosen={tab}
        onChoose={onTab}
      />
      {/* Each tab has a place of its own, where one finds it again. */}
      <div key={tab} className="orvex-work-body orvex-work-list" role="tabpanel">
        {tab === 'activity' && (
          <ProjectActivityLog projectId={projectId} state={activity} members={members.data} />
        )}
        {tab === 'chats' && (
          <WorkStateGate state={ledger}>
            <GroupChatList
              projectId={projectId}
              chats={chats}
              projectAgents={project.data?.agents ?? []}
              agentDetails={members.data ?? []}
              onSelect={onOpenChat}
              onRefresh={ledger.refresh}
            />
          </WorkStateGate>
        )}
        {tab === 'files' && <DeliverableList projectId={projectId} providedState={files} />}
        {tab === 'members' && (
          <ProjectMembers
            projectId={projectId}
            members={members}
            isAdding={isAdding}
            onAdd={() => onAdding(true)}
            onClose={() => onAdding(false)}
            onSaved={() => void reload()}
          />
        )}
      </div>
    </>
  );
}
