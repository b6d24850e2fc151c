/*
 * Picks the interactive part that goes with a chat message: a project card, a question to answer,
 * the reply to one, or a row of buttons. The kinds are tested in that order and the first that
 * fits decides, so a request without its task or a reply that can't be read draws nothing and
 * never falls through to the buttons. Requests, tasks and replies find each other by input id.
 */
import type { ReactNode } from 'react';
import { Button } from '~/ui/controls/Button';
import { isInputRequestMessage, readClarifyInput } from '../../data/records/messageRecords';
import type { GroupChatMessage } from '../../data/records/WorkRecords';
import { type ClarifyTask, readClarifyReply } from '../clarify/ClarifyTask';
import type { Clarifications } from '../clarify/useClarifications';
import { ClarifyPart, ClarifyReplyPart } from './ClarifyPart';
import { type MessageAction, messageActions } from './messageActions';
import { ProjectCardMessage } from './ProjectCardMessage';

interface PartsContext {
  clarifications: Clarifications;
  /** The request that the user is answering. */
  activeTask?: ClarifyTask;
  isBusy: boolean;
  todoStatuses: ReadonlyMap<string, string>;
  onEnterProject: () => void;
  onNextStep: (prompt: string) => void;
  onAction: (action: MessageAction['id'], taskId: string) => void;
  onLocate: (messageId: string) => void;
}

/**
 * A request with a missing or empty input id goes by its message id. Matching a task and matching
 * a reply both come through here, so the two can't disagree about the key.
 */
const inputIdOf = (message: GroupChatMessage) => readClarifyInput(message).inputId || message.id;

/** What can be done about a message. Undefined for most of them, so that they needn't be drawn again. */
export function messageParts(message: GroupChatMessage, context: PartsContext): ReactNode {
  const { clarifications, activeTask, isBusy, onEnterProject, onNextStep, onAction, onLocate } = context;
  if (message.kind === 'project_card') {
    return (
      <ProjectCardMessage
        message={message}
        isBusy={isBusy}
        onEnter={onEnterProject}
        onNextStep={onNextStep}
      />
    );
  }
  if (isInputRequestMessage(message)) {
    const inputId = inputIdOf(message);
    const task = clarifications.tasks.find((one) => one.inputId === inputId);
    // Active is decided by identity: `activeTask` has to be the very object from
    // `clarifications.tasks`, as an equal copy would leave the card inactive.
    return task && <ClarifyPart task={task} clarifications={clarifications} isActive={task === activeTask} />;
  }
  if (message.kind === 'clarify_reply') {
    const reply = readClarifyReply(message);
    if (!reply) return undefined;
    const isAsked = (one: GroupChatMessage) => isInputRequestMessage(one) && inputIdOf(one) === reply.inputId;
    // Only a reply that the user sent can lead back to its question. For another sender this is
    // false, for a question not among the messages undefined, and both leave the reply without
    // `onLocate`.
    const asked = message.sender?.type === 'user' && clarifications.messages.find(isAsked);
    return <ClarifyReplyPart reply={reply} onLocate={asked ? () => onLocate(asked.id) : undefined} />;
  }
  const actions = messageActions(message, context.todoStatuses);
  if (!actions.length) return undefined;
  return (
    <div className="orvex-work-message__actions">
      {actions.map(({ id, label }) => (
        <Button key={id} isSmall disabled={isBusy} onClick={() => onAction(id, message.task_id ?? '')}>
          {label}
        </Button>
      ))}
    </div>
  );
}
