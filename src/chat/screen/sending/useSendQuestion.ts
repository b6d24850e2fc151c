import { useCallback, useEffect, useRef } from 'react';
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
    const { checkAndSend } = await loadSending();
    return checkAndSend({ question, questionType }, () => latest.current);
  }, []);
}
