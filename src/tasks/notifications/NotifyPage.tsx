import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { navigateOrReuseAssistant } from '~/app/host/navigation/assistantNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Icon } from '~/ui/icons/Icon';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { Placeholder } from '~/ui/load/Placeholder';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { showToast } from '~/ui/showToast';
import { StatusPanel } from '~/ui/StatusPanel';
import { useBusyAction } from '~/ui/useBusyAction';
import { useReturn } from '~/ui/useReturn';
import { useScrollPlace } from '~/ui/useReturnState';
import { useToday } from '~/ui/useToday';
import { markTaskRecordRead } from '../data/markTaskRecordRead';
import { listTaskRecords } from '../data/scheduledTaskApi';
import type { TaskRecord } from '../data/scheduledTaskRecords';
import { markAllTaskRecordsRead } from './markAllTaskRecordsRead';
import './NotifyPage.css';
import { RunRecordRow } from './RunRecordRow';
import { recordChatPath, recordTitle, runTimeText, TASK_RECORD_PAGE_SIZE } from './taskRecordHelpers';
import { recordKey, useTaskRecords } from './useTaskRecords';

function NotifyItem({ record }: { record: TaskRecord }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  useToday();
  const { createDate, updateDate, executeTime, executionTime, gmtCreate } = record;
  const time = createDate || updateDate || executeTime || executionTime || gmtCreate;
  const open = () =>
    navigateOrReuseAssistant({ path: recordChatPath(record), navigate: (path) => void navigate(path) });
  return (
    <RunRecordRow
      title={recordTitle(record, t('notifyRecordUntitled'))}
      content={record.content || record.summary || record.answer}
      time={runTimeText(time)}
      isUnread={Number(record.readFlag ?? 1) === 0}
      onOpen={open}
    />
  );
}

/** What scheduled tasks and alerts have found out, the latest first. */
function Notifications() {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const list = useTaskRecords({ pageSize: TASK_RECORD_PAGE_SIZE });
  // Where the answers open on another page they were read there.
  useReturn(list.refresh);
  const place = useScrollPlace('notifications');

  const markAll = async () => {
    const service = { fetchPage: listTaskRecords, markRead: markTaskRecordRead };
    const scope = { businessCode: DEFAULT_BUSINESS_CODE, pageSize: TASK_RECORD_PAGE_SIZE };
    await run('mark all', () => markAllTaskRecordsRead({ ...service, ...scope }), {
      onError: () => void showToast(t('notifyMarkAllFailed'), { icon: 'fail' }),
    });
    list.refresh();
    // Whoever counts what is unread counts again.
    window.dispatchEvent(new CustomEvent('orvex:page-visible'));
  };

  return (
    <>
      <div className="notify-page__tabs">
        <Tabs
          label={t('notifyTitle')}
          tabs={[{ id: 'task-record', label: t('notifyCategoryTaskRecord') }]}
          chosen="task-record"
          onChoose={() => undefined}
        />
        {/* Not offered to readers yet. */}
        <button
          type="button"
          hidden
          disabled={busyId !== null || list.status === 'loading'}
          onClick={() => void markAll()}
        >
          {t('notifyMarkAllRead')}
        </button>
      </div>
      <div ref={place} className="notify-page__content">
        <PullToRefresh of={list}>
          <div className="notify-page__list">
            {list.data?.map((record) => (
              <NotifyItem key={recordKey(record)} record={record} />
            ))}
            <PagesEnd
              of={list}
              placeholder={<Placeholder kind="rows" />}
              failed={t('notifyLoadFailed')}
              empty={<StatusPanel picture={<Icon name="bell" size={40} />} title={t('notifyEmpty')} />}
            />
          </div>
        </PullToRefresh>
      </div>
    </>
  );
}

/** A page of its own, or a section of the task centre. */
export function NotifyPage({ embedded = false }: ScreenProps) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  if (embedded) {
    return (
      <div className="notify-page notify-page--embedded">
        <Notifications />
      </div>
    );
  }
  return (
    <HeaderPage title={t('notifyTitle')} onBack={stepBack}>
      <div className="notify-page">
        <Notifications />
      </div>
    </HeaderPage>
  );
}
