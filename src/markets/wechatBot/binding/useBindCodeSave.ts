import { useEffect, useRef, useState } from 'react';
import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';
import { qrPicture } from '~/ui/pictures/qrPicture';
import { useSharePictureHook } from '~/ui/pictures/useSharePictureHook';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';

const SAVED_MS = 2000;

/** Keeps the code on the phone: whoever reads this on it has no second one to scan with. */
export function useBindCodeSave(link: string) {
  const { busyId, run } = useBusyAction();
  const [isSaved, setSaved] = useState(false);
  /** Android gets the picture in pieces, and tells when it has kept it. */
  const isWithPhone = useRef(false);
  const praise = useSaveSuccessToast({ contentKey: 'wx-bot.dialog.saveQrSuccess' });
  const complain = useSaveSuccessToast({ contentKey: 'wx-bot.dialog.saveQrFailed', icon: 'fail' });

  const finish = () => {
    isWithPhone.current = false;
    setSaved(true);
    praise();
  };
  useSharePictureHook(() => {
    if (isWithPhone.current) finish();
  });
  // Another code isn't saved yet.
  useEffect(() => setSaved(false), [link]);
  useEffect(() => {
    if (!isSaved) return undefined;
    const timer = setTimeout(() => setSaved(false), SAVED_MS);
    return () => clearTimeout(timer);
  }, [isSaved]);

  const hand = (picture: string) => {
    const taker = handPictureToHost(picture);
    isWithPhone.current = taker === 'android';
    if (taker === 'fallback') saveAs(picture, 'wechat-duzediv-qr.png');
    if (taker !== 'android') finish();
  };
  const save = () =>
    void run('save', async () => hand((await qrPicture(link)).toDataURL('image/png')), { onError: complain });
  return { isSaving: busyId !== null, isSaved, save };
}

export type BindCodeSave = ReturnType<typeof useBindCodeSave>;
