import { useEffect, useRef } from 'react';
import { watchAccount } from '~/app/net/accountScope';
import { appStore } from '~/chat/engine/store/store';
import type { ChatPageState } from '../page/useChatPage';
import { forgetUnheard, readUnheard, watchAskedElsewhere } from './unheardQuestion';

const questions = () => appStore.getState().a2a.qaList;

/**
 * A question that has never reached its agent, because its page closed or the line broke, comes back into the message
 * box. Who goes on to something else leaves it behind.
 */
export function useUnheardQuestion({ place, contextId, isRestoring, inputRef }: ChatPageState): void {
  const { boxName, query } = place;
  const isNewChat = query.has('newChat');
  const shown = useRef('');
  useEffect(() => {
    if (isRestoring) return undefined;
    let isOver = false;
    const left = shown.current === contextId ? '' : shown.current;
    shown.current = contextId;
    const look = async () => {
      const question = readUnheard(boxName);
      // One that is on the screen still has its chance.
      if (!question || questions().some(({ taskId, taskState }) => taskId === question.taskId && !taskState))
        return;
      if (isNewChat || appStore.getState().a2a.pendingPrompt || question.contextId === left) {
        forgetUnheard(boxName, question);
        return;
      }
      const { hasArrived } = await import(/* webpackChunkName: "chat-item" */ './hasArrived');
      const isLost = !(await hasArrived(question, () => !isOver));
      const input = inputRef.current;
      // Another page may have heard meanwhile, or another user signed in.
      const isKept = readUnheard(boxName)?.taskId === question.taskId;
      if (isOver || !input || !isKept) return;
      const draft = input.getDraft();
      // He may have typed it anew meanwhile.
      if (isLost && !draft.startsWith(question.text))
        input.externalInput([question.text, draft].filter(Boolean).join('\n'), { focus: false });
      forgetUnheard(boxName, question);
    };
    const start = () => void look().catch((error: unknown) => console.error('Question not found', error));
    start();
    // Some phones tell only after a while who is there, and so whose question it is.
    const unwatch = watchAccount((change) => change === 'name' && start());
    return () => {
      isOver = true;
      unwatch();
    };
  }, [boxName, contextId, isNewChat, isRestoring, inputRef]);

  useEffect(
    () =>
      watchAskedElsewhere(boxName, (text) => {
        // Both pages have shown the same draft.
        const input = inputRef.current;
        if (input?.getDraft().trim() === text) input.externalInput('', { focus: false });
      }),
    [boxName, inputRef],
  );
}
