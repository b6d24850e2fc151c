import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { useWaitingToast } from '~/ui/useWaitingToast';
import type { ShareSelection } from '../shareSelection';
import { captureSharePicture } from './captureSharePicture';
import { copyRounds } from './copyRounds';
import { ShareScreenshotLayout } from './ShareScreenshotLayout';

type Step =
  | { name: 'idle' }
  | { name: 'copying' }
  | { name: 'drawing'; rounds: HTMLElement[]; onLaidOut: (picture: HTMLElement) => void };

interface SharePictureMaker {
  /** The data of a picture of the chosen rounds; "" when there is none, which has been told. */
  take: (selection: ShareSelection) => Promise<string>;
  /** Has to stand on the page. */
  layout: ReactNode;
}

/** Makes pictures of the rounds that a list shows. */
export function useSharePicture(listRef: RefObject<HTMLElement | null>): SharePictureMaker {
  const { t } = useTranslation();
  const [step, setStep] = useState<Step>({ name: 'idle' });
  const end = useRef(new AbortController());
  useEffect(() => {
    const leaving = new AbortController();
    end.current = leaving;
    return () => leaving.abort();
  }, []);

  useWaitingToast(t('GeneratingPleaseWait'), step.name !== 'idle');

  const take = async ({ taskIds, count }: ShareSelection): Promise<string> => {
    const { signal } = end.current;
    setStep({ name: 'copying' });
    try {
      const list = listRef.current;
      if (!list) throw new Error('There is no list');
      const rounds = await copyRounds({ list, taskIds, count, signal });
      const picture = await new Promise<HTMLElement>((onLaidOut) =>
        setStep({ name: 'drawing', rounds, onLaidOut }),
      );
      return await captureSharePicture(picture, taskIds[0]);
    } catch (error) {
      if (signal.aborted) return '';
      console.error('Picture could not be made', error);
      const text = `${t('sharePictureFailed')}\n${t('share.fewerRounds')}`;
      void showToast(text, { icon: 'fail', duration: 4000 });
      return '';
    } finally {
      setStep({ name: 'idle' });
    }
  };
  return { take, layout: step.name === 'drawing' && <ShareScreenshotLayout {...step} /> };
}
