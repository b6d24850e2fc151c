import { useCallback, useEffect, useState } from 'react';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';

const SAVED_MS = 2000;

/** Tells how it went to keep a code on the phone; its button says so for a moment, too. */
export function useSaveNotice() {
  const [isSaved, setSaved] = useState(false);
  const praise = useSaveSuccessToast({ contentKey: 'wx-bot.dialog.saveQrSuccess' });
  const complain = useSaveSuccessToast({ contentKey: 'wx-bot.dialog.saveQrFailed', icon: 'fail' });
  useEffect(() => {
    if (!isSaved) return undefined;
    const timer = setTimeout(() => setSaved(false), SAVED_MS);
    return () => clearTimeout(timer);
  }, [isSaved]);
  const tellSaved = () => {
    setSaved(true);
    praise();
  };
  const forget = useCallback(() => setSaved(false), []);
  return { isSaved, tellSaved, tellFailed: complain, forget };
}
