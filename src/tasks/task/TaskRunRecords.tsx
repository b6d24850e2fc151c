import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { textOf } from '~/app/base/records/read';
import { navigateOrReuseAssistant } from '~/app/host/navigation/assistantNavigation';
import { PagesEnd } from '~/ui/load/PagesEnd';
import { Placeholder } from '~/ui/load/Placeholder';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useReturn } from '~/ui/useReturn';
import { useScrollPlace } from '~/ui/useReturnState';
import { useToday } from '~/ui/useToday';
import type { TaskRecord } from '../data/scheduledTaskRecords';
import { RunRecordRow } from '../notifications/RunRecordRow';
import { recordChatPath, runTimeText } from '../notifications/taskRecordHelpers';
import { recordKey, useTaskRecords } from '../notifications/useTaskRecords';
import './TaskRunRecords.css';

const PAGE_SIZE = 20;

/** What came of one task, the latest first. */
export function TaskRunRecords({ taskId }: { taskId: number | string }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  useToday();
  const list = useTaskRecords({ source: taskId, pageSize: PAGE_SIZE });
  useReturn(list.refresh);
  const keepPlace = useScrollPlace('records');
  // The page around it is what scrolls.
  const place = useCallback(
    (element: HTMLElement | null) => keepPlace(element?.closest<HTMLElement>('.header-page__body') ?? null),
    [keepPlace],
  );
  const open = (record: TaskRecord) => {
    if (!record.contextId) return;
    const path = recordChatPath({ source: taskId, ...record }, { recordId: String(record.id ?? '') });
    navigateOrReuseAssistant({ path, navigate: (to) => void navigate(to) });
  };
  return (
    <div ref={place} className="context-task-records">
      <PullToRefresh of={list}>
        <h2 className="context-task-records__title">
          {t('ScheduledTaskRunRecords')}
          {list.data && ` (${list.total ?? list.data.length})`}
        </h2>
        {list.data?.map((record) => (
          <RunRecordRow
            key={recordKey(record)}
            title={textOf(record.title)}
            time={runTimeText(record.createDate || record.updateDate) || '--'}
            isUnread={record.readFlag === 0}
            onOpen={() => open(record)}
          />
        ))}
        <PagesEnd
          of={list}
          placeholder={<Placeholder kind="rows" />}
          empty={t('ScheduledTaskRecordsEmpty')}
        />
      </PullToRefresh>
    </div>
  );
}
