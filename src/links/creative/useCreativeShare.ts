import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isHostApp } from '~/app/host/hostBridge';
import { useLatest } from '~/app/net/useLatest';
import type { DigitalHumanProfile } from '~/chat/partners/digitalHumanApi';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { Creative } from '../creativeApi';
import { canShareTo, shareCreative, type WechatTarget } from './shareCreative';

const DONE = {
  friend: 'linkCustomerShareAccepted',
  timeline: 'linkCustomerShareTimelineAccepted',
} as const;

/** Sends a creative into WeChat, under the advisor's card, and says how that went. */
export function useCreativeShare(creative: Creative | undefined) {
  const { t } = useTranslation();
  const latest = useLatest();
  const { busyId, run } = useBusyAction();
  const [isOpen, setOpen] = useState(false);
  /** Undefined until the card has been asked for. */
  const [profile, setProfile] = useState<DigitalHumanProfile | null>();
  const [cardRound, setCardRound] = useState(0);

  const share = (target: WechatTarget) => {
    setOpen(false);
    if (!canShareTo(target)) {
      void showToast(t(isHostApp() ? 'linkCustomerShareBridgeUnavailable' : 'linkCustomerShareAppRequired'));
      return;
    }
    const fail = () => void showToast(t('linkCustomerShareFailed'));
    if (!creative || !profile?.digitalHumanId) {
      fail();
      // For the next try: nobody sees the card, nor the button that loads it again.
      if (profile === null) setCardRound(cardRound + 1);
      return;
    }
    const { digitalHumanId } = profile;
    const isWanted = latest();
    void run('share', () => shareCreative({ creative, digitalHumanId, target, isWanted }), {
      onSuccess: () => showToast(t(DONE[target])),
      // Whoever leaves has given it up.
      onError: (_error, isCurrent) => isCurrent() && fail(),
    });
  };
  return {
    isSharing: busyId !== null,
    open: () => setOpen(true),
    sheet: { visible: isOpen, onClose: () => setOpen(false), onShare: share },
    cardRound,
    setProfile,
  };
}
