import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import type { WorkProject } from '../data/records/WorkRecords';
import { projectPath } from '../data/scope/workScope';
import { type DrawerItem, projectItem } from './DrawerItem';
import { DrawerRow } from './DrawerRow';
import { ProjectChatList } from './ProjectChatList';

interface DrawerProjectProps {
  project: WorkProject;
  isCurrent: boolean;
  isExpanded: boolean;
  /** Why it stands there, where that isn't plain. */
  note?: string;
  /** The service has no navigation: only its ledger knows the chats. */
  isFallback: boolean;
  isGone: (id: string) => boolean;
  onToggle: () => void;
  onNavigate: (path: string) => void;
  onMenu: (item: DrawerItem, row: DOMRect) => void;
}

/** A project, with its chats below it while it is expanded. */
export function DrawerProject({
  project,
  isCurrent,
  isExpanded,
  note,
  onToggle,
  onNavigate,
  onMenu,
  ...chats
}: DrawerProjectProps) {
  const { t } = useTranslation();
  const item = projectItem(project);
  const { id, name } = item;
  return (
    <>
      <DrawerRow
        item={item}
        unread={project}
        isCurrent={isCurrent}
        note={note}
        className="orvex-work-drawer-project"
        onOpen={() => onNavigate(projectPath(id))}
        onMenu={onMenu}
      >
        <IconButton
          icon={isExpanded ? 'down' : 'next'}
          className="orvex-work-drawer-toggle"
          label={t(isExpanded ? 'work.collapseProjectTasks' : 'work.expandProjectTasks', { name })}
          aria-expanded={isExpanded}
          aria-controls={`work-drawer-tasks-${id}`}
          onClick={onToggle}
        />
      </DrawerRow>
      {isExpanded && <ProjectChatList {...chats} project={project} onNavigate={onNavigate} onMenu={onMenu} />}
    </>
  );
}
