import { AccountType, useAccountType } from '~/account/service/accountType';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import type { ChatPageState } from '../page/useChatPage';
import { InsufficientPointsDialog } from './InsufficientPointsDialog';
import { useRecharge } from './useRecharge';

/** Opens when a question is refused for want of points. */
export function PointsDialog({ page }: { page: ChatPageState }) {
  const recharge = useRecharge(page);
  const isEnterprise = useAccountType() === AccountType.ENTERPRISE;
  const close = () => appStore.dispatch(a2aActions.setShowRechargeDialog(false));
  return (
    <InsufficientPointsDialog
      isEnterprise={isEnterprise}
      onClose={close}
      onRecharge={() => {
        close();
        recharge();
      }}
    />
  );
}
