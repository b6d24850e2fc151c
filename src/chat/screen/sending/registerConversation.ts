import { dateLib } from '~/app/base/text/dateLib';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { createChatContext } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';

const TRIES = 2;

/** Gives the present conversation its record on the service, which lists it from then on. Nobody waits for this. */
export async function registerConversation(title: string, type: number): Promise<void> {
  const { contextId, qaContextInfo } = appStore.getState().a2a;
  const record = { contextId, title, businessCode: qaContextInfo.businessCode, favoriteFlag: false };
  const scope = getAccountScope();
  const isCurrent = () => appStore.getState().a2a.contextId === contextId && isAccountScopeCurrent(scope);
  // After a failure the page may hold another conversation, and even belong to another user.
  for (let tries = 0; tries < TRIES && isCurrent(); tries += 1) {
    try {
      const { code, data } = await createChatContext({ ...record, type });
      if (!isCurrent()) return;
      if (Number(code) === 200) {
        const createDate = dateLib().format('YYYY-MM-DD HH:mm:ss');
        const created = { id: data?.id, createDate, updateTimeMills: Date.now(), init: true };
        appStore.dispatch(a2aActions.setContextInfo({ ...record, ...created }));
        return;
      }
    } catch (error) {
      console.error('Conversation could not be registered', error);
    }
  }
}
