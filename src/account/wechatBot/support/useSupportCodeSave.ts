import { useEffect, useEffectEvent, useState } from 'react';
import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';
import { hasHostMember } from '~/app/host/zlobject';
import { useSharePictureHook } from '~/ui/pictures/useSharePictureHook';
import { useBusyAction } from '~/ui/useBusyAction';
import { drawSupportCode } from '../../recharge/drawSupportCode';
import { useSaveNotice } from '../useSaveNotice';
import { keepOnAndroid, type KeptOutcome } from './keepOnAndroid';

/** Other phones answer once they have it, and never when they may not keep it. */
const LONGEST_MS = 30_000;

const draw = async () => (await drawSupportCode()).toDataURL('image/png');

/** Keeps the code of our customer service on the phone, or downloads it where there is none. */
export function useSupportCodeSave() {
  const isAndroid = /android/i.test(navigator.userAgent);
  const { busyId, run } = useBusyAction();
  /** What the phone is keeping; another one with each tap. */
  const [picture, setPicture] = useState<{ url: string }>();
  const { isSaved, tellSaved, tellFailed } = useSaveNotice();

  const finish = (outcome: KeptOutcome) => {
    setPicture(undefined);
    if (outcome === 'saved') tellSaved();
    if (outcome === 'failed') tellFailed();
  };
  const hear = useEffectEvent(finish);
  // Only while a picture of ours is on its way: others on this page have theirs kept, too.
  useSharePictureHook(() => finish('saved'), !!picture && !isAndroid);
  useEffect(() => {
    if (!picture) return undefined;
    if (isAndroid) return keepOnAndroid(picture.url, (outcome) => hear(outcome));
    handPictureToHost(picture.url);
    const timer = setTimeout(() => hear('canceled'), LONGEST_MS);
    return () => clearTimeout(timer);
  }, [picture, isAndroid]);

  const hand = (drawn: string) => {
    if (hasHostMember(isAndroid ? 'saveDuzedivSupportQr' : 'shareImage')) setPicture({ url: drawn });
    // Older Android phones don't keep it, and their pages download nothing.
    else if (isAndroid && hasHostMember('initImageTransfer')) tellFailed();
    else saveAs(drawn, 'orvex-customer-service.png');
  };
  const save = () => void run('draw', draw, { onSuccess: hand, onError: tellFailed });
  return { isSaving: (isAndroid && !!picture) || busyId !== null, isSaved, save };
}

export type SupportCodeSave = ReturnType<typeof useSupportCodeSave>;
