/*
 * Hands a suggested prompt over as the first message of a new chat and remembers the step in the
 * work scope. One key, made of project, source chat and prompt, holds the step; a second one,
 * without the prompt, marks that a step from this chat is under way. Both are set before the first
 * await, so a second call already finds them.
 */
import { newId } from '~/app/base/records/dataHelpers';
import { translate } from '~/i18n/translate';
import {
  isChatForgotten,
  isProjectForgotten,
  projectScopeKey,
  readScope,
  setScopeValue,
  useWorkScope,
} from '../data/scope/workScope';
import { fingerprintOf, type WorkComposerDraft } from './composer/ComposerDraft';
import { firstMessageHandoff } from './composer/firstMessageHandoff';

interface NextStep {
  clientMsgId: string;
  chatId?: string;
}

/** Makes a chat of a step that was suggested; chosen again, the step leads to the same chat. */
export function useNextStep(projectId: string, chatId: string) {
  const scope = useWorkScope();
  return async (prompt: string): Promise<{ chatId: string; isConfirmed: boolean } | undefined> => {
    const key = projectScopeKey(projectId, `recommendation:${chatId}:${encodeURIComponent(prompt)}`);
    const pendingKey = projectScopeKey(projectId, `pending:recommendation:${chatId}`);
    // The mark doesn't name the prompt, so while one suggestion runs, any other from the same chat
    // gives undefined too.
    if (scope.has(pendingKey)) return undefined;
    const step = readScope<NextStep>(scope, key) ?? { clientMsgId: newId() };
    setScopeValue(scope, key, step);
    setScopeValue(scope, pendingKey, step);
    try {
      if (!step.chatId) {
        const draft: WorkComposerDraft = { text: prompt };
        const fingerprint = fingerprintOf(draft, []);
        const submission = { clientMsgId: step.clientMsgId, messageText: prompt, fingerprint };
        await firstMessageHandoff({
          scope,
          projectId,
          name: prompt,
          draft: { ...draft, submission },
          onChat: (id) => {
            // Noted as soon as the chat exists: if the handoff fails after this, the catch below
            // sees the id and keeps the step, and the next choice doesn't make a second chat.
            step.chatId = id;
          },
        });
      }
      const { chatId: created = '' } = step;
      if (isProjectForgotten(scope, projectId)) throw new Error(translate('work.projectMissing'));
      if (isChatForgotten(scope, projectId, created)) throw new Error(translate('work.chatMissing'));
      const draft = readScope<WorkComposerDraft>(scope, projectScopeKey(projectId, `draft:chat:${created}`));
      return { chatId: created, isConfirmed: !draft?.error };
    } catch (error) {
      if (!step.chatId) setScopeValue(scope, key, undefined);
      throw error;
    } finally {
      // Takes away its own mark only, not one that another run has set since.
      if (scope.get(pendingKey) === step) setScopeValue(scope, pendingKey, undefined);
    }
  };
}
