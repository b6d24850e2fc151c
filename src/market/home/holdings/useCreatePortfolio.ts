import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { createPortfolioOnce } from './builder/createPortfolioOnce';
import type { PortfolioBuilderResult } from './builder/PortfolioBuilder';

/** Creates a portfolio with what it begins with; `onCreated` also hears of one whose holdings couldn't be written. */
export function useCreatePortfolio(onCreated: (id: string, isFilled: boolean) => void) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const fail = (reason: string) => void showToast(reason, { icon: 'fail' });

  const create = (entered: PortfolioBuilderResult) =>
    void run('create', () => createPortfolioOnce(entered), {
      tell({ id, refusal }) {
        if (refusal === null) void showToast(t('assetsHoldingsAddGroupSuccess'), { icon: 'success' });
        else fail(refusal || t(id ? 'assetsHoldingsAddFailed' : 'assetsHoldingsAddGroupFailed'));
      },
      onSuccess({ id, refusal }) {
        if (id) onCreated(id, refusal === null);
      },
      onError: () => fail(t('assetsHoldingsAddGroupFailed')),
    });
  return { isCreating: busyId !== null, create };
}
