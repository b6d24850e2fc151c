import { useEffect } from 'react';
import { keepPicture } from '~/ui/pictures/keepPicture';
import { qrPicture } from '~/ui/pictures/qrPicture';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveNotice } from '../useSaveNotice';

/** Keeps the code on the phone: whoever reads this on it has no second one to scan with. */
export function useBindCodeSave(link: string) {
  const { busyId, run } = useBusyAction();
  const { isSaved, tellSaved, tellFailed, forget } = useSaveNotice();
  // Another code isn't saved yet.
  useEffect(forget, [link, forget]);

  const keep = async () =>
    keepPicture((await qrPicture(link)).toDataURL('image/png'), 'wechat-duzediv-qr.png');
  const save = () => void run('save', keep, { onSuccess: tellSaved, onError: tellFailed });
  return { isSaving: busyId !== null, isSaved, save };
}

export type BindCodeSave = ReturnType<typeof useBindCodeSave>;
