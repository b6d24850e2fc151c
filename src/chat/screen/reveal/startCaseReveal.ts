import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { buildCaseRevealFrames, CASE_REVEAL_TIMING } from './buildCaseRevealFrames';
import { revealState } from '~/chat/engine/item/revealState';

/**
 * Replays a finished conversation as if it were being answered now. The stop button shows the rest at once; whoever
 * else changes the list, or asks something, has it from then on. The returned function ends the replay.
 */
export function startCaseReveal(items: QAItem[], contextId: string): () => void {
  const frames = buildCaseRevealFrames(items);
  const startedAt = Date.now();
  const stopButton = window.orvexChatAbort;
  let next = 0;
  let shown = appStore.getState().a2a.qaList.length;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const finish = () => {
    clearTimeout(timer);
    unsubscribe();
    if (window.orvexChatAbort === ownButton) window.orvexChatAbort = stopButton;
    revealState.update({ isActive: false });
  };
  const show = (position: number) => {
    const { items: list } = frames[position];
    shown = list.length;
    next = position + 1;
    appStore.dispatch(a2aActions.updateStorage(list));
  };
  const goOn = () => {
    if (next >= frames.length) {
      finish();
      return;
    }
    timer = setTimeout(() => {
      const isLate = Date.now() - startedAt >= CASE_REVEAL_TIMING.maxTotalMs;
      show(isLate ? frames.length - 1 : next);
      goOn();
    }, frames[next].delay);
  };
  const ownButton = {
    id: 'case-reveal',
    onAbort: () => {
      show(frames.length - 1);
      finish();
    },
  };
  const unsubscribe = appStore.subscribe(() => {
    const { a2a } = appStore.getState();
    // By its length: an answer notes in the list that the reader has opened its sources.
    if (a2a.qaList.length !== shown || a2a.contextId !== contextId || a2a.chatLoading) finish();
  });

  if (frames.length === 0) {
    finish();
    return finish;
  }
  window.orvexChatAbort = ownButton;
  revealState.update({ isActive: true });
  show(0);
  goOn();
  return finish;
}
