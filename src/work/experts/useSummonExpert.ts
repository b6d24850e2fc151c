import { useNavigate } from 'react-router';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { Expert } from '~/chat/experts/expertRecords';

/** Summons an expert, once for two quick taps, and not any more when the screen has gone meanwhile. */
export function useSummonExpert() {
  const navigate = useNavigate();
  const { busyId, run } = useBusyAction();
  const summon = (expert: Expert, pendingPrompt?: string) =>
    // What begins conversations is loaded by the first who wants one.
    void run(expert.id, () => import('./summonExpert'), {
      onSuccess: ({ summonExpert }) =>
        summonExpert({ expert, pendingPrompt, navigate: (path) => void navigate(path) }),
      onError: () => void showToast(translate('Error'), { icon: 'fail' }),
    });
  return { summon, isSummoning: busyId !== null };
}
