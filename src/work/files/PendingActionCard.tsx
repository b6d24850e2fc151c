/*
 * Shows one pending item of a project and lets the user settle it. An item that awaits input
 * becomes a question card, fed by the clarification hook; other items become a card with files and
 * decision buttons. A decision either goes to the server at once or is first kept in state until a
 * dialog confirms it. Both ways end in the same request and, on success, in the caller's refresh,
 * which is what brings the new state of the item.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { ClarifyPart } from '../chat/messages/ClarifyPart';
import { useClarifications } from '../chat/clarify/useClarifications';
import type { Deliverable, LedgerAction, PendingAction } from '../data/records/WorkRecords';
import { workApi } from '../data/requests/workApi';
import { errorText } from '../frame/errorText';
import { WorkConfirmDialog } from '../frame/WorkConfirmDialog';
import { AddMissingExpert, type MissingExpert } from './AddMissingExpert';
import './PendingActionCard.css';
import { PendingFiles } from './PendingFiles';

interface PendingActionCardProps {
  projectId: string;
  item: PendingAction;
  /** The chat's, also those that nobody has accepted yet. */
  files: readonly Deliverable[];
  refresh: () => void;
}

/**
 * What one button decides; file_id is set just for decisions about a single file.
 */
type Decision = Pick<LedgerAction, 'kind' | 'file_id'>;

/**
 * One array for all renders, so that the hook gets the same reference each time and not a new
 * empty list.
 */
const nothing: never[] = [];

function PendingCard({ item, children }: { item: PendingAction; children: ReactNode }) {
  const { t } = useTranslation();
  return (
    <article className="orvex-work-pending">
      <strong>{item.task_title || t('work.unnamedTask')}</strong>
      {item.group_chat_name && <small>{item.group_chat_name}</small>}
      {children}
    </article>
  );
}

/** An expert has asked something. */
function InputRequest({ projectId, item, refresh }: PendingActionCardProps) {
  // The id may come under either spelling; "" stands for an item without a chat.
  const chatId = item.group_chat_id ?? item.groupChatId ?? '';
  // The hook gets this single item instead of a whole chat, so neither messages nor a ledger are
  // passed.
  const clarifications = useClarifications({
    projectId,
    chatId,
    messages: nothing,
    pending: [item],
    ledger: null,
    refresh,
  });
  // One card shows one task. Without a task there is nothing to answer, and the card stays away.
  const [task] = clarifications.tasks;
  if (!task) return null;
  return (
    <PendingCard item={item}>
      <ClarifyPart
        task={task}
        clarifications={clarifications}
        isActive={task === clarifications.activeTask}
      />
    </PendingCard>
  );
}

/** Work has stopped, or has brought a file that the user hasn't seen yet. */
function DecisionRequest({ projectId, item, files, refresh }: PendingActionCardProps) {
  const { t } = useTranslation();
  const [error, setError] = useState('');
  // The decision that waits for the user's confirmation; the dialog is open as long as this is
  // set.
  const [asked, setAsked] = useState<Decision>();
  const { busyId, run } = useBusyAction();
  // While one action started by act runs, all the decision buttons are disabled, and so is adding
  // an expert through isBusy.
  const isBusy = busyId !== null;
  const { task_id = '', task_title: name = '', available_actions = [], pending_file_ids = [] } = item;

  // Used by atOnce and by the dialog alike. The dialog calls it directly, since it has its own
  // busy state and its own place for errors.
  const send = (decision: Decision) =>
    workApi.action({ ...decision, project_id: projectId, task_id, payload: {} });
  // Clears the last error, runs the action and refreshes when it has worked; a failure is written
  // on the card.
  const act = (action: () => Promise<unknown>) => {
    setError('');
    void run('act', action, {
      onSuccess: refresh,
      onError: tellBeside(setError, (failure) => errorText(failure, t('work.operationFailed'))),
    });
  };
  const atOnce = (decision: Decision) => act(() => send(decision));
  const addExpert = (member: MissingExpert) => act(() => workApi.addMember(projectId, member));

  // A file may be known by either id. Without the test of fileId, undefined would match a file
  // that lacks one of them.
  const fileOf = (fileId?: string) =>
    files.find(({ id, file_id }) => fileId && [id, file_id].includes(fileId));
  // Ids that match no file are left out of the list.
  const delivered = pending_file_ids.flatMap((fileId) => fileOf(fileId) ?? []);

  // The caller chooses through decide whether a press acts at once (atOnce) or asks first
  // (setAsked).
  const button = (label: string, decide: (decision: Decision) => void, decision: Decision) => (
    <Button
      key={`${decision.kind} ${decision.file_id}`}
      isSmall
      kind={decision.kind === 'accept_deliverable' ? 'filled' : 'plain'}
      disabled={isBusy}
      onClick={() => decide(decision)}
    >
      {label}
      {/* Each file has buttons of its own. */}
      {delivered.length > 1 && decision.file_id && ` · ${fileOf(decision.file_id)?.name ?? ''}`}
    </Button>
  );
  // Accepting and redoing give one button per pending file, thus none when there are no files;
  // retrying and terminating concern the whole task. Kinds not listed here give no button.
  const buttonsFor = (kind: string) => {
    switch (kind) {
      case 'accept_deliverable':
        return pending_file_ids.map((file_id) =>
          button(t('work.acceptDeliverable'), atOnce, { kind, file_id }),
        );
      case 'reject_redo':
        return pending_file_ids.map((file_id) => button(t('work.rejectRedo'), setAsked, { kind, file_id }));
      case 'retry':
        return button(t('work.retryTask'), atOnce, { kind });
      case 'terminate':
        return button(t('work.terminateTask'), setAsked, { kind });
      default:
        return null;
    }
  };
  // Only redo and terminate are ever put into asked, so whatever isn't a redo is a termination in
  // the dialog's texts.
  const isRedo = asked?.kind === 'reject_redo';
  return (
    <PendingCard item={item}>
      {item.blocked_reason && <p>{item.blocked_reason}</p>}
      <PendingFiles files={delivered} />
      <div className="orvex-work-pending__actions">{available_actions.map(buttonsFor)}</div>
      {item.needs_member_add && (
        <AddMissingExpert projectId={projectId} item={item} isBusy={isBusy} onAdd={addExpert} />
      )}
      {error && (
        <p className="orvex-work-pending__error" role="alert">
          {error}
        </p>
      )}
      {asked && (
        <WorkConfirmDialog
          title={isRedo ? t('work.confirmRedoTitle') : t('work.confirmTerminateTitle')}
          question={isRedo ? t('work.confirmRedoHint', { name }) : t('work.confirmTerminateHint', { name })}
          confirmText={isRedo ? t('work.rejectRedo') : t('work.terminateTask')}
          busyText={t('work.processing')}
          action={() => send(asked)}
          onDone={refresh}
          onClose={() => setAsked(undefined)}
        />
      )}
    </PendingCard>
  );
}

/** Something that the team can't decide by itself. */
export const PendingActionCard = (props: PendingActionCardProps) =>
  props.item.kind === 'awaiting_input' ? <InputRequest {...props} /> : <DecisionRequest {...props} />;
