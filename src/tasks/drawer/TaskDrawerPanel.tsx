import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { useModal } from '~/ui/layer/useModal';
import { PagesEnd } from '~/ui/load/PagesEnd';
import logo from '~/ui/pictures/assistantAvatar.svg';
import { recordTitle, TASK_RECORD_PAGE_SIZE } from '../notifications/taskRecordHelpers';
import { recordKey, useTaskRecords } from '../notifications/useTaskRecords';
import { DrawerSection } from './DrawerSection';
import type { DrawerLists } from './loadDrawerLists';
import type { TaskDrawerMessage } from './postToAssistantDrawer';
import './TaskDrawerPanel.css';

type Post = (message: TaskDrawerMessage) => void;

function RunHistory({ onPost }: { onPost: Post }) {
  const { t } = useTranslation();
  const list = useTaskRecords({ pageSize: TASK_RECORD_PAGE_SIZE });
  return (
    <>
      {list.data?.map((record) => (
        <ListRow
          key={recordKey(record)}
          title={recordTitle(record, t('notifyRecordUntitled'))}
          disabled={!record.contextId}
          onClick={() => onPost({ action: 'record', record })}
        />
      ))}
      <PagesEnd
        of={list}
        waiting={t('TaskDrawerLoading')}
        failed="加载失败"
        empty={<p className="task-drawer__empty">{t('RecentEmpty')}</p>}
      />
    </>
  );
}

interface TaskDrawerPanelProps {
  /** None while they are on their way for the first time. */
  lists?: DrawerLists;
  selection: string;
  onRetry: () => void;
  onPost: Post;
}

/** The user's tasks and alerts, and what came of them. */
export function TaskDrawerPanel({ lists, selection, onRetry, onPost }: TaskDrawerPanelProps) {
  const { t } = useTranslation();
  const close = () => onPost({ action: 'close' });
  const modal = useModal({ label: t('TaskDrawerTitle'), onClose: close });

  const draw = (type: 'scheduled' | 'alert', tasks: readonly { id: number | string; name: string }[] = []) =>
    tasks.map(({ id, name }) => {
      const isSelected = selection === `${type}:${id}`;
      return (
        <ListRow
          key={id}
          title={name}
          isSelected={isSelected}
          // It leads somewhere; there is nothing to tick.
          value=""
          aria-pressed={undefined}
          aria-current={isSelected ? 'page' : undefined}
          onClick={() => onPost({ action: 'select', item: { id: String(id), type } })}
        />
      );
    });
  const isKnown = lists && !lists.hasFailed;
  return (
    <div {...modal} className="task-drawer">
      <header className="task-drawer__header">
        <img className="task-drawer__logo" src={logo} alt="ZoltOrvex" />
        <span className="task-drawer__brand" aria-hidden>
          Orvex
        </span>
        <IconButton icon="close" label={t('TaskDrawerClose')} onClick={close} />
      </header>
      <Button
        kind="filled"
        className="task-drawer__create"
        onClick={() => onPost({ action: 'create', value: 'scheduled' })}
      >
        {t('TaskDrawerCreate')}
      </Button>
      <div className="task-drawer__body">
        {!lists && (
          <p className="task-drawer__line" role="status">
            {t('TaskDrawerLoading')}
          </p>
        )}
        {lists?.hasFailed && (
          <p className="task-drawer__line" role="alert">
            {t('ScheduledTaskListLoadFailed')}
            <Button isSmall onClick={onRetry}>
              {t('TaskDrawerRetry')}
            </Button>
          </p>
        )}
        <DrawerSection
          icon="clock"
          title={t('ScheduledTasks')}
          isSelected={selection === 'scheduled'}
          empty={isKnown && t('ScheduledTaskEmpty')}
        >
          {draw('scheduled', lists?.tasks)}
        </DrawerSection>
        <DrawerSection
          icon="bell"
          title={t('AlertTaskListTitle')}
          isSelected={selection === 'alert'}
          empty={isKnown && t('AlertTaskEmpty')}
        >
          {draw('alert', lists?.alerts)}
        </DrawerSection>
        <DrawerSection icon="file" title="消息历史">
          <RunHistory onPost={onPost} />
        </DrawerSection>
      </div>
    </div>
  );
}
