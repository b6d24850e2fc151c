import type { AppWidget } from '~/app/base/AppWidget';
import { isRewardGiftPending, subscribeRewardGift } from './onboarding/rewardGift';

/** Stay mounted beside all screens. */
export const taskWidgets: AppWidget[] = [
  {
    load: () => import('./onboarding/NewbieRewardPopup').then((m) => m.NewbieRewardPopup),
    client: true,
    flag: { isSet: isRewardGiftPending, subscribe: subscribeRewardGift },
  },
];
