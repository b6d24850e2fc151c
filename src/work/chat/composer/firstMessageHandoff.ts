import { translate } from '~/i18n/translate';
import type { SentFile } from '../../data/composer/toMessageFiles';
import { workApi } from '../../data/requests/workApi';
import { createChat } from '../../data/requests/workCreation';
import { assertWorkIdentity, currentWorkIdentity } from '../../data/requests/workIdentity';
import {
  isChatForgotten,
  isProjectForgotten,
  projectScopeKey,
  readScope,
  type ScopeMap,
  setScopeValue,
} from '../../data/scope/workScope';
import type { WorkComposerDraft, WorkComposerSubmission } from './ComposerDraft';
import { keepText } from './keptTexts';

const NAME_LENGTH = 50;

interface FirstMessage {
  scope: ScopeMap;
  projectId: string;
  /** What the chat is called after; later the service finds a better name. */
  name: string;
  draft: WorkComposerDraft & { submission: WorkComposerSubmission };
  files?: readonly SentFile[];
  /** As soon as there is one. */
  onChat?: (chatId: string) => void;
}

/**
 * Makes a chat of its first message. Where that doesn't arrive the chat's composer has it, with its id, so that another
 * try can't make two of it.
 */
export async function firstMessageHandoff({
  scope,
  projectId,
  name,
  draft,
  files = [],
  onChat,
}: FirstMessage): Promise<{ chatId: string; isConfirmed: boolean }> {
  const identity = currentWorkIdentity();
  const { submission } = draft;
  const chatId = await createChat(projectId, [...name].slice(0, NAME_LENGTH).join(''));
  assertWorkIdentity(identity);
  if (isProjectForgotten(scope, projectId)) throw new Error(translate('work.projectMissing'));
  onChat?.(chatId);

  const draftKey = projectScopeKey(projectId, `draft:chat:${chatId}`);
  const pendingKey = projectScopeKey(projectId, `pending:chat:${chatId}`);
  setScopeValue(scope, draftKey, draft);
  setScopeValue(scope, pendingKey, submission);
  keepText(draftKey, draft.text, submission);
  let isConfirmed = true;
  try {
    const { messageText: text, clientMsgId } = submission;
    await workApi.send(chatId, { text, files, clientMsgId });
    assertWorkIdentity(identity);
    keepText(draftKey, '');
    const isOwn = readScope<WorkComposerDraft>(scope, draftKey)?.submission?.clientMsgId === clientMsgId;
    if (isOwn) setScopeValue(scope, draftKey, undefined);
  } catch (error) {
    assertWorkIdentity(identity);
    if (isProjectForgotten(scope, projectId) || isChatForgotten(scope, projectId, chatId)) throw error;
    isConfirmed = false;
    setScopeValue(scope, draftKey, { ...draft, error: translate('work.firstMessageDraftSaved') });
  } finally {
    if (scope.get(pendingKey) === submission) setScopeValue(scope, pendingKey, undefined);
  }
  return { chatId, isConfirmed };
}
