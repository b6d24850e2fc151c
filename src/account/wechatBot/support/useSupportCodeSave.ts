import { hasHostMember } from '~/app/host/zlobject';
import { keepPicture } from '~/ui/pictures/keepPicture';
import { useBusyAction } from '~/ui/useBusyAction';
import { drawSupportCode } from '../../recharge/drawSupportCode';
import { useSaveNotice } from '../useSaveNotice';
import { keepOnAndroid } from './keepOnAndroid';

async function keep(): Promise<boolean> {
  const picture = (await drawSupportCode()).toDataURL('image/png');
  if (/android/i.test(navigator.userAgent)) {
    if (hasHostMember('saveDuzedivSupportQr')) return keepOnAndroid(picture);
    // Older ones don't keep it, and their pages download nothing.
    if (hasHostMember('initImageTransfer')) throw new Error('This phone keeps no picture');
  }
  return keepPicture(picture, 'orvex-customer-service.png');
}

/** Keeps the code of our customer service on the phone, or downloads it where there is none. */
export function useSupportCodeSave() {
  const { busyId, run } = useBusyAction();
  const { isSaved, tellSaved, tellFailed } = useSaveNotice();
  const save = () =>
    void run('save', keep, {
      onSuccess: (isKept) => isKept && tellSaved(),
      onError: (_error, isCurrent) => isCurrent() && tellFailed(),
    });
  return { isSaving: busyId !== null, isSaved, save };
}

export type SupportCodeSave = ReturnType<typeof useSupportCodeSave>;
