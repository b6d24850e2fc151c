import { useEffect } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { appStore } from '~/chat/engine/store/store';
import { resetConversation } from '~/chat/session/resetConversation';
import type { ChatPlace } from '../page/useChatPlace';

/** A deleted conversation can't go on, since its next question would be listed nowhere: a new chat takes its place. */
export function useDeletedConversation(changeQuery: ChatPlace['changeQuery']): void {
  useEffect(
    () =>
      conversationChanges.watch(() => {
        if (!conversationChanges.has(appStore.getState().a2a.contextId, 'deleted')) return;
        resetConversation();
        changeQuery((query) => {
          query.delete('contextId');
          query.set('newChat', newId());
        });
      }),
    [changeQuery],
  );
}
