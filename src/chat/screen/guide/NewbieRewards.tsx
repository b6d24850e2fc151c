/*
 * Waits until a reward is pending in the store and the conversation has come to rest, then
 * announces it: as a gift after a prepared answer, otherwise in a dialog.
 */
import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { NewbieRewardDialog } from '~/account/NewbieRewardDialog';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { hasActiveQuestion } from '~/chat/engine/conversation/sendLock';
import { newbieActions, type NewbieIdentity } from '~/chat/engine/store/newbieIdentity';
import { showRewardGift } from '~/tasks/onboarding/rewardGift';
import { trackGuide } from '~/tasks/onboarding/trackGuide';

interface NewbieRewardsProps {
  variant: 'A' | 'B';
  /** A conversation is loading or being replayed. */
  isBusy: boolean;
}

/** Announces the newcomer's reward as soon as the first answer is complete. */
export function NewbieRewards({ variant, isBusy }: NewbieRewardsProps) {
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  const source = useSelector(
    ({ newbieIdentity }: { newbieIdentity: NewbieIdentity }) => newbieIdentity.rewardSource,
  );
  // The length is checked because every() is true for an empty list, which would count a
  // conversation without questions as answered.
  const isAnswered = useSelector(
    ({ a2a }: ConversationState) =>
      a2a.qaList.length > 0 &&
      a2a.qaList.every(({ init }) => init) &&
      !a2a.chatLoading &&
      !hasActiveQuestion(a2a),
  );

  const isDue = !!source && isAnswered && !isBusy;
  useEffect(() => {
    if (!isDue) return;
    // Cleared before anything is shown, so that the same reward isn't announced again. This run
    // still decides by the source it was rendered with.
    dispatch(newbieActions.clearRewardPending());
    if (source === 'pregenerated') {
      showRewardGift();
      return;
    }
    // The dialog has a state of its own, so it stays open when isDue turns false.
    setOpen(true);
    trackGuide('reward.view', variant, { activity_name: '新用户赠送积分', trigger_source: 'task_completed' });
  }, [isDue, source, variant, dispatch]);

  const begin = () => {
    trackGuide('reward.action', variant);
    setOpen(false);
  };
  return <NewbieRewardDialog visible={isOpen} onAction={begin} onClose={() => setOpen(false)} />;
}
