import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from '../../frame/errorText';
import { createChat } from '../requests/workCreation';
import { useWorkNavigation } from './useWorkNavigation';
import { chatPath } from './workScope';

/** Makes an empty chat in a project and opens it. */
export function useCreateChat() {
  const { t } = useTranslation();
  const { open } = useWorkNavigation();
  const { busyId, run } = useBusyAction();
  const create = (projectId: string) =>
    run(projectId, () => createChat(projectId, t('work.newGroupChat')), {
      onSuccess: (id) => void open(chatPath(projectId, id), { state: { workCreation: true } }),
      onError: (error) => void showToast(errorText(error, t('work.chatCreateFailed')), { icon: 'fail' }),
    });
  return { createChat: create, isCreating: busyId !== null };
}
