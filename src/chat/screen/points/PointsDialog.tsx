import { useNavigate } from 'react-router';
import { AccountType, useAccountType } from '~/account/accountType';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { InsufficientPointsDialog } from './InsufficientPointsDialog';

export const RECHARGE_PATH = '/personalCenter/upgradePlan';

/** Opens when a question is refused for want of points. */
export function PointsDialog() {
  const navigate = useNavigate();
  const isEnterprise = useAccountType() === AccountType.ENTERPRISE;
  const close = () => appStore.dispatch(a2aActions.setShowRechargeDialog(false));
  return (
    <InsufficientPointsDialog
      isEnterprise={isEnterprise}
      onClose={close}
      onRecharge={() => {
        close();
        void navigate(RECHARGE_PATH);
      }}
    />
  );
}
