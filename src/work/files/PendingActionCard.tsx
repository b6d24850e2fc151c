import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { confirm } from '~/ui/confirm';
import { useBusyAction } from '~/ui/useBusyAction';
import { ClarifyPart } from '../chat/messages/ClarifyPart';
import { useClarifications } from '../chat/clarify/useClarifications';
import type { LedgerAction, PendingAction } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { errorText } from '../frame/errorText';
import { AddMissingExpert, type MissingExpert } from './AddMissingExpert';
import './PendingActionCard.css';

interface PendingActionCardProps {
  projectId: string;
  item: PendingAction;
  refresh: () => void;
}

const nothing: never[] = [];

function InputRequest({ projectId, item, refresh }: PendingActionCardProps) {
  const chatId = item.group_chat_id ?? item.groupChatId ?? '';
  const clarifications = useClarifications({
    projectId,
    chatId,
    messages: nothing,
    pending: [item],
    ledger: null,
    refresh,
  });
  const [task] = clarifications.tasks;
  if (!task) return null;
  return (
    <ClarifyPart task={task} clarifications={clarifications} isActive={task === clarifications.activeTask} />
  );
}

/** Something that the team can't decide by itself. */
export function PendingActionCard({ projectId, item, refresh }: PendingActionCardProps) {
  const { t } = useTranslation();
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction();
  const { kind, task_id = '', task_title: name = '', available_actions = [], pending_file_ids = [] } = item;

  const act = (action: LedgerAction['kind'], fileId?: string) => {
    const isRedo = action === 'reject_redo';
    const ask = () =>
      confirm({
        title: isRedo ? t('work.confirmRedoTitle') : t('work.confirmTerminateTitle'),
        content: isRedo ? t('work.confirmRedoHint', { name }) : t('work.confirmTerminateHint', { name }),
        isDangerous: true,
      });
    setError('');
    void run(
      `${action} ${fileId}`,
      () =>
        workApi.action({
          kind: action,
          project_id: projectId,
          task_id,
          ...(fileId && { file_id: fileId }),
          payload: {},
        }),
      {
        ...((isRedo || action === 'terminate') && { confirm: ask }),
        onSuccess: refresh,
        onError: (failure) => setError(errorText(failure)),
      },
    );
  };
  const addExpert = (member: MissingExpert) => {
    setError('');
    void run('add expert', () => workApi.addMember(projectId, member), {
      onSuccess: refresh,
      onError: (failure) => setError(errorText(failure)),
    });
  };
  const offers = (action: LedgerAction['kind']) => available_actions.includes(action);
  const button = (action: LedgerAction['kind'], label: string, fileId?: string) =>
    offers(action) && (
      <Button
        key={`${action} ${fileId}`}
        isSmall
        kind={action === 'accept_deliverable' ? 'filled' : 'plain'}
        disabled={busyId !== null}
        onClick={() => act(action, fileId)}
      >
        {label}
      </Button>
    );
  return (
    <article className="orvex-work-pending">
      <strong>{name || t('work.unnamedTask')}</strong>
      {item.group_chat_name && <small>{item.group_chat_name}</small>}
      {item.blocked_reason && <p>{item.blocked_reason}</p>}
      {kind === 'awaiting_input' ? (
        <InputRequest projectId={projectId} item={item} refresh={refresh} />
      ) : (
        <div className="orvex-work-pending__actions">
          {pending_file_ids.map((id) => button('accept_deliverable', t('work.acceptDeliverable'), id))}
          {pending_file_ids.map((id) => button('reject_redo', t('work.rejectRedo'), id))}
          {button('retry', t('work.retryTask'))}
          {button('terminate', t('work.terminateTask'))}
        </div>
      )}
      {item.needs_member_add && (
        <AddMissingExpert projectId={projectId} item={item} isBusy={busyId !== null} onAdd={addExpert} />
      )}
      {error && (
        <p className="orvex-work-pending__error" role="alert">
          {error}
        </p>
      )}
    </article>
  );
}
