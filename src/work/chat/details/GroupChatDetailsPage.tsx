import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Card } from '~/ui/cards/Card';
import { Tabs } from '~/ui/controls/Tabs';
import { useWorkSocket } from '../../data/live/useWorkSocket';
import { useAsyncResource } from '../../data/requests/useAsyncResource';
import { useRefreshOnChange } from '../../data/requests/useRefreshOnChange';
import { workApi } from '../../data/requests/workApi';
import { useWorkNavigation } from '../../data/scope/useWorkNavigation';
import { chatPath } from '../../data/scope/workScope';
import { ACCEPTED_FILES } from '../../files/acceptedFiles';
import { DeliverableList } from '../../files/DeliverableList';
import { PendingActionCard } from '../../files/PendingActionCard';
import { WorkEmptyState } from '../../frame/WorkEmptyState';
import { WorkHeader } from '../../frame/WorkHeader';
import { WorkStateGate } from '../../frame/WorkStateGate';
import { AnswerReferenceList } from './AnswerReferenceList';
import './GroupChatDetailsPage.css';

const FEW = 3;

/** What a chat has brought about: what waits for the user, files, and sources. */
export function GroupChatDetailsPage({ projectId, chatId }: { projectId: string; chatId: string }) {
  const { t } = useTranslation();
  const { back } = useWorkNavigation();
  const [tab, setTab] = useState<'files' | 'refs'>('files');
  const [hasAll, setHasAll] = useState(false);
  const [pageNo, setPageNo] = useState(1);
  const [fileCount, setFileCount] = useState(0);
  const todos = useAsyncResource(() => workApi.pending(projectId, chatId), [projectId, chatId]);
  const files = useAsyncResource(
    () => workApi.files(projectId, { group_chat_id: chatId, ...ACCEPTED_FILES }),
    [projectId, chatId],
  );
  const delivered = useAsyncResource(
    () => workApi.files(projectId, { group_chat_id: chatId, category: ACCEPTED_FILES.category }),
    [projectId, chatId],
  );
  const references = useAsyncResource(() => workApi.answerLinkRefs(chatId, pageNo), [chatId, pageNo], true);
  const [changes, setChanges] = useState(0);
  const reload = () => {
    void todos.refresh();
    setChanges((count) => count + 1);
  };
  useRefreshOnChange(files.refresh, changes);
  useRefreshOnChange(delivered.refresh, changes);
  useRefreshOnChange(references.refresh, changes);
  useWorkSocket(projectId, reload);

  const items = todos.data?.items ?? [];
  const referenceCount = references.data?.total ?? references.data?.items?.length ?? 0;
  const tabs = [
    { id: 'files', label: `${t('work.files')} ${fileCount}` },
    { id: 'refs', label: `${t('work.references')} ${referenceCount}` },
  ] as const;
  return (
    <div className="orvex-work orvex-work-chat-detail-page">
      <WorkHeader title={t('work.chatDetails')} back={() => back(chatPath(projectId, chatId))} />
      <div className="orvex-work-body">
        <Card>
          <SectionHeader
            title={`${t('work.todo')} ${items.length}`}
            action={
              items.length > FEW
                ? {
                    label: hasAll ? t('SkillCollapse') : t('work.showAllTodos'),
                    onClick: () => setHasAll(!hasAll),
                  }
                : undefined
            }
          />
          <WorkStateGate state={todos}>
            {items.slice(0, hasAll ? undefined : FEW).map((item) => (
              <PendingActionCard
                key={`${item.task_id} ${item.kind}`}
                projectId={projectId}
                item={item}
                files={delivered.data?.items ?? []}
                refresh={reload}
              />
            ))}
            {!items.length && <WorkEmptyState kind="tasks">{t('work.noPendingTasks')}</WorkEmptyState>}
          </WorkStateGate>
        </Card>
        <Card>
          <SectionHeader title={`${t('work.products')} ${fileCount + referenceCount}`} />
          <Tabs label={t('work.productCategories')} tabs={tabs} chosen={tab} onChoose={setTab} />
          {tab === 'files' ? (
            <DeliverableList
              projectId={projectId}
              groupChatId={chatId}
              providedState={files}
              onCountChange={setFileCount}
            />
          ) : (
            <AnswerReferenceList state={references} pageNo={pageNo} onPageChange={setPageNo} />
          )}
        </Card>
      </div>
    </div>
  );
}
