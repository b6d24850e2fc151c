import { useEffect, useRef } from 'react';
import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';
import { qrPicture } from '~/ui/pictures/qrPicture';
import { useSharePictureHook } from '~/ui/pictures/useSharePictureHook';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveNotice } from '../useSaveNotice';

/** Keeps the code on the phone: whoever reads this on it has no second one to scan with. */
export function useBindCodeSave(link: string) {
  const { busyId, run } = useBusyAction();
  const { isSaved, tellSaved, tellFailed, forget } = useSaveNotice();
  /** Android gets the picture in pieces, and tells when it has kept it. */
  const isWithPhone = useRef(false);

  const finish = () => {
    isWithPhone.current = false;
    tellSaved();
  };
  useSharePictureHook(() => {
    if (isWithPhone.current) finish();
  });
  // Another code isn't saved yet.
  useEffect(forget, [link, forget]);

  const hand = (picture: string) => {
    const taker = handPictureToHost(picture);
    isWithPhone.current = taker === 'android';
    if (taker === 'fallback') saveAs(picture, 'wechat-duzediv-qr.png');
    if (taker !== 'android') finish();
  };
  const save = () =>
    void run('save', async () => hand((await qrPicture(link)).toDataURL('image/png')), {
      onError: tellFailed,
    });
  return { isSaving: busyId !== null, isSaved, save };
}

export type BindCodeSave = ReturnType<typeof useBindCodeSave>;
