import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { ServiceError } from '~/app/net/callService';
import { useLatest } from '~/app/net/useLatest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { showToast } from '~/ui/showToast';
import { useLoad } from '~/ui/load/useLoad';
import { fetchSharedTasks } from './fetchSharedTasks';
import { AT_A_TIME, readSharedConversation, type SharedConversation } from './readSharedConversation';

/** Answers are drawn from the store, whatever stood there before. */
function show({ contextId, rounds }: SharedConversation): void {
  appStore.dispatch(a2aActions.setContextId(contextId));
  appStore.dispatch(a2aActions.updateStorage(rounds));
}

/** The end of a shared conversation, and the way to what comes before it. Nothing until it is in the store. */
export function useSharedRounds(shareId: string) {
  const { t } = useTranslation();
  const latest = useLatest();
  const read = async (signal: AbortSignal) => {
    try {
      const conversation = await readSharedConversation(shareId);
      if (!signal.aborted) show(conversation);
      return conversation;
    } catch (error) {
      console.error('Shared conversation could not be read', error);
      throw error;
    }
  };
  const load = useLoad(shareId, read, { isOnce: true });
  const shared = load.data;

  const loadEarlier = useCallback(async (): Promise<boolean> => {
    const first = appStore.getState().a2a.qaList[0];
    if (!shared || !first) return false;
    const end = shared.taskIds.indexOf(first.taskId);
    if (end <= 0) {
      void showToast(t('NoMoreData'), { icon: 'fail' });
      return false;
    }
    const isLatest = latest();
    try {
      const earlier = await fetchSharedTasks(shared.taskIds.slice(Math.max(0, end - AT_A_TIME), end));
      if (!isLatest() || !earlier.length) return false;
      // They count down from the rounds that were there first.
      const before = first.questionIndex - earlier.length - 1;
      const rounds = earlier.map((round, position) => ({ ...round, questionIndex: before + position }));
      appStore.dispatch(a2aActions.updateStorage([...rounds, ...appStore.getState().a2a.qaList]));
      return true;
    } catch (error) {
      console.error('Earlier shared rounds could not be read', error);
      if (isLatest()) void showToast(t('refreshFailed'), { icon: 'fail' });
      return false;
    }
  }, [shared, latest, t]);
  const refusal = load.status === 'failed' && load.error instanceof ServiceError ? load.error : undefined;
  // The service doesn't know the link; when it is in trouble itself, another try may help.
  const isInvalid = !shareId || (!!refusal && !(Number(refusal.code) >= 500));
  return { load, isInvalid, loadEarlier };
}
