import { useCallback, useEffect, useRef } from 'react';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { SendingPage, SendQuestion } from './SendQuestion';

const loadSending = () => import(/* webpackChunkName: "chat-item" */ './checkAndSend');

/** `prepareSound` runs within the tap: a page may only sound from there. */
export function useSendQuestion(page: SendingPage & { prepareSound: () => void }): SendQuestion {
  const latest = useRef<typeof page | null>(null);
  useEffect(() => {
    latest.current = page;
  });
  useEffect(
    () => () => {
      latest.current = null;
    },
    [],
  );

  return useCallback(async (question, { questionType } = {}) => {
    latest.current?.prepareSound();
    try {
      const { checkAndSend } = await loadSending();
      return await checkAndSend({ question, questionType }, () => latest.current);
    } catch (error) {
      // The code for sending may not have loaded.
      console.error('Question could not be sent', error);
      void showToast(translate('refreshFailed'), { icon: 'fail' });
      return false;
    }
  }, []);
}
