import { appStore } from '~/chat/engine/store/store';

/** What another screen has put into the chat for the next visit, wherever in the history that is. */
let prepared = '';

/** Of the present conversation; "" once the chat has been visited. */
export function prepareChat(contextId: string): void {
  prepared = contextId;
}

export const isChatPrepared = (): boolean => !!prepared && prepared === appStore.getState().a2a.contextId;
