import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { idOfChat } from '../records/idOfChat';
import { workApi } from '../requests/workApi';
import { useWorkNavigation } from './useWorkNavigation';
import { chatPath } from './workScope';

/** Makes an empty chat in a project and opens it. */
export function useCreateChat() {
  const { t } = useTranslation();
  const { open } = useWorkNavigation();
  const { busyId, run } = useBusyAction();
  const createChat = (projectId: string) =>
    run(
      projectId,
      async () => {
        const id = idOfChat((await workApi.createChat(projectId, t('work.newGroupChat'))) ?? {});
        if (!id) throw new Error(t('work.chatCreateFailed'));
        return id;
      },
      {
        onSuccess: (id) => void open(chatPath(projectId, id), { state: { workCreation: true } }),
        onError: (error) => void showToast(error instanceof Error ? error.message : '', { icon: 'fail' }),
      },
    );
  return { createChat, isCreating: busyId !== null };
}
