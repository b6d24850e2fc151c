/*
 * Shows the reward card as a small dialog with two ways out: the cross just closes it, while the
 * card's own button closes it and opens a new chat. Whether the gift is showing isn't kept here;
 * hideRewardGift is called to end it.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { chatModeForConversationMode } from '~/app/base/conversation/conversationMode';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { trackGuide } from './trackGuide';
import { startNewSession } from '~/chat/session/startNewSession';
import { RewardCard } from './RewardCard';
import { hideRewardGift } from './rewardGift';

/** The gift after a prepared answer: it lies beside the conversation and leads to a first question of one's own. */
export function NewbieRewardPopup() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  // A gift is for whoever has earned it.
  useAccountScopeGuard(hideRewardGift);
  // The empty list keeps redraws from reporting the view again.
  useEffect(() => {
    trackGuide('reward.view', 'A', { activity_name: '新用户赠送积分', trigger_source: 'task_completed' });
  }, []);
  // Both buttons pass through here and so send the same event; the account guard calls
  // hideRewardGift directly and sends none.
  const close = () => {
    trackGuide('reward.action', 'A');
    hideRewardGift();
  };
  const begin = () => {
    close();
    // Read at the moment of the press, not when the gift appeared. The session gets its mode and
    // skills before the chat is opened.
    const { chatMode, selectedSkills } = chatModeForConversationMode(getDefaultConversationMode());
    startNewSession({ targetChatMode: chatMode, selectedSkills });
    openChatWithHandoff({ path: '/zoltGPT/true?focus=1', navigate: (path) => void navigate(path) });
  };
  return (
    <div className="orvex-newbie-gift" role="dialog" aria-label={t('onboardingRewardTitle')}>
      <RewardCard onAction={begin}>
        <button
          type="button"
          className="orvex-newbie-gift__close"
          aria-label={t('onboardingRewardGiftClose')}
          onClick={close}
        >
          ×
        </button>
      </RewardCard>
    </div>
  );
}
