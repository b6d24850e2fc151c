import { appStore } from '~/chat/engine/store/store';
import { forgetUnheard, keepUnheard, type UnheardQuestion } from './unheardQuestion';

/** The device keeps the question that was asked last: its page may close, or the line break, before it has left. */
export function keepUntilHeard(boxName: string, text: string): void {
  const { qaList, contextId, a2aClient } = appStore.getState().a2a;
  const { taskId } = qaList[qaList.length - 1];
  const question: UnheardQuestion = { text, taskId, contextId, agentUrl: a2aClient?.getRequestUrl() };
  keepUnheard(boxName, question);
  const unwatch = appStore.subscribe(() => {
    const item = appStore.getState().a2a.qaList.find((one) => one.taskId === taskId);
    // One that was refused can be asked again where it stands.
    const isHeard = item?.taskState || (item?.delivery && item.delivery !== 'sent');
    if (isHeard) forgetUnheard(boxName, question);
    if (isHeard || !item) unwatch();
    else if (item.delivery === 'sent' && !question.sentAt) {
      question.sentAt = Date.now();
      keepUnheard(boxName, question);
    }
  });
}
