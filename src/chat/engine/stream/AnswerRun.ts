import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { isSessionError } from '~/app/net/sessionRecovery';
import { translate } from '~/i18n/translate';
import type { A2AClient } from '../client/A2AClient';
import { A2AClientHTTPError, isUnknownTask } from '../client/a2aErrors';
import { a2aActions } from '../store/a2aSlice';
import { taskCompletedAt } from '../protocol/answerTime';
import { giveUpClient, takeClient } from './clientOwner';
import { createJsonRpcRequest } from '../client/createJsonRpcRequest';
import type { StreamEventPayload } from '../client/handleStreamResponse';
import { fileQuestion } from '../filing/fileQuestion';
import { nameConversation } from '../filing/nameConversation';
import { registerMissed } from '../filing/registerConversation';
import { isHandedOver, setDelivery, writeBack, type Question } from './Question';
import { questionWords } from '../conversation/questionWords';
import { attachmentSignature, hasServerAttachment } from '../conversation/questionAttachments';
import { messageStreamParams, taskMapping } from './questionRequest';
import { isTaskActive, isTaskFinished, isTurnEnding } from '../protocol/taskStates';
import { lastAnswerText, type UIState } from '../protocol/UIState';
import { AnswerReader } from './AnswerReader';

/** After which the user is told, instead of waiting for a question that was never sent. */
const FILING_LIMIT_MS = 30_000;

const quotaAnswer = (): UIState => ({
  componentName: 'Root',
  children: [
    {
      id: 'fuse-quota-exceeded',
      componentName: 'A2A.Markdown',
      sort: 0,
      properties: { text: translate('FuseQuotaExceeded'), type: 'final' },
    },
  ],
});

/** A broken line or a service in trouble: the question may have arrived all the same. */
const mayHaveArrived = (error: unknown) =>
  isUnknownTask(error) || (error instanceof A2AClientHTTPError && error.statusCode >= 500);

const statusOf = (result: StreamEventPayload['result']) =>
  result.kind === 'task' || result.kind === 'status-update' ? result.status : undefined;

interface RunOptions {
  client: A2AClient;
  /** False once another run, a stop or the question's leaving the screen has taken its place. */
  isActive: (run: AnswerRun) => boolean;
  onFinish: (mayReconnect: boolean) => void;
}

/**
 * One stream of one answer, from the request to the write-back into the store. Another run may take its place during
 * every wait: whatever arrives then changes nothing.
 */
export class AnswerRun {
  isFinished = false;
  /** How often the answer changed. Every connection begins with the state of that moment. */
  private changes = 0;
  private reader?: AnswerReader;
  private readonly contextId: string;

  constructor(
    private readonly question: Question,
    private readonly options: RunOptions,
  ) {
    this.contextId = question.store.getState().a2a.contextId;
  }

  /** More has come than the state with which every connection begins. */
  get hasBroughtNews(): boolean {
    return this.changes > 1;
  }

  private get isLive(): boolean {
    return !this.isFinished && this.options.isActive(this);
  }

  async follow(): Promise<void> {
    const { store, view, item } = this.question;
    view.update({ errorText: '', connection: 'connecting', loading: true, completedAt: undefined });
    if (item.completedAt) writeBack(this.question, { completedAt: undefined });
    takeClient(this.options.client, this);
    store.dispatch(a2aActions.setChatLoading(true));
    let mayReconnect = true;
    try {
      // In development every component mounts twice: the first run ends here, before it has sent anything.
      await Promise.resolve();
      if (this.isLive) {
        void registerMissed(store);
        await this.ask();
      }
    } catch (error) {
      console.error('[ChatListItem] stream failed', error);
      if (this.isLive) mayReconnect = this.fail(error);
      this.finish(mayReconnect);
      return;
    }
    this.finish(mayReconnect);
    // An answered question is to be found again.
    void registerMissed(store);
    if (this.options.isActive(this)) await this.nameConversation();
  }

  /** Asks the question, or takes its answer up again where the agent may know it. */
  private async ask(): Promise<void> {
    for (let resent = false; ; resent = true) {
      const resumes = isHandedOver(this.question.view.get());
      if (!resumes) {
        const { identity } = getAccountScope();
        await this.fileTask();
        // Hosts may change the user without a word: nobody's question goes out as somebody else's.
        if (!this.isLive || !isPresentIdentity(identity)) return;
      }
      try {
        await this.exchange(resumes);
        return;
      } catch (error) {
        const { taskState, delivery } = this.question.view.get();
        // An agent may have a code of its own for tasks that it doesn't know. What it has refused twice, it never began.
        const isRefusal = !isSessionError(error) && !mayHaveArrived(error);
        const isUnknown = isUnknownTask(error) || (delivery === 'refused' && isRefusal);
        const neverArrived = isUnknown && !taskState && delivery !== 'answered';
        if (resent || !neverArrived || !this.isLive) throw error;
        setDelivery(this.question, undefined);
      }
    }
  }

  /** Once per question, whichever run comes first. */
  private async fileTask(): Promise<void> {
    const { question } = this;
    question.mapping ??= fileQuestion(taskMapping(question.item, question.store.getState().a2a), {
      limitMs: FILING_LIMIT_MS,
    });
    try {
      await question.mapping;
    } catch (error) {
      question.mapping = undefined;
      throw error;
    }
  }

  private async exchange(resumes: boolean): Promise<void> {
    const { item, store, view } = this.question;
    const request = resumes
      ? createJsonRpcRequest('tasks/resubscribe', { id: item.taskId, contextId: this.contextId })
      : createJsonRpcRequest('message/stream', messageStreamParams(item, store.getState().a2a));
    this.reader = new AnswerReader(this.options.client, {
      isLive: () => this.isLive,
      onEvent: (payload) => this.noteProgress(payload),
      onTree: (uiState) => view.update({ uiState }),
      onError: (failure) => {
        if (this.options.isActive(this)) console.error('[ChatListItem] stream event error', failure);
      },
    });
    if (resumes) view.update({ resubscribed: true });
    else setDelivery(this.question, 'sent');
    await this.reader.read(request);
  }

  private noteProgress({ result, parts, task }: StreamEventPayload): void {
    const { view } = this.question;
    if (parts.length > 0) this.changes += 1;
    if (result.kind && view.get().delivery !== 'answered') {
      this.clearSentAttachments();
      setDelivery(this.question, 'answered');
    }
    if (this.question.workAgent) this.noteRepository(result.metadata?.repoId);
    const status = statusOf(result);
    const completedAt = taskCompletedAt(status);
    const isOpen =
      isTaskActive(status?.state) || (isTurnEnding(status?.state) && !isTaskFinished(status?.state));
    view.update({
      connection: 'streaming',
      ...((completedAt || isOpen) && { completedAt }),
      ...(status?.state && { taskState: status.state }),
      ...(task && { referenceTaskState: 'task' }),
    });
  }

  private noteRepository(repoId: unknown): void {
    const resourceRepoId = typeof repoId === 'string' ? repoId.trim() : '';
    if (resourceRepoId && resourceRepoId !== this.question.item.resourceRepoId) {
      writeBack(this.question, { resourceRepoId });
    }
  }

  /** Files stay in the composer until the agent has taken the question, unless others have replaced them. */
  private clearSentAttachments(): void {
    const { item, store } = this.question;
    const { contextId, chatDoc } = store.getState().a2a;
    if (!hasServerAttachment(item.files) || contextId !== this.contextId) return;
    if (attachmentSignature(chatDoc.files) === attachmentSignature(item.files)) {
      store.dispatch(a2aActions.clearChatDoc());
    }
  }

  /** Words the failure for the user; true when the answer is worth reconnecting to. */
  private fail(error: unknown): boolean {
    const { view } = this.question;
    this.flush();
    if (error instanceof A2AClientHTTPError && error.isFuseQuotaExceeded) {
      view.update({ uiState: quotaAnswer(), taskState: 'completed' });
      return false;
    }
    const { taskState, delivery } = view.get();
    const isAnswered = !!taskState || delivery === 'answered';
    const isSession = isSessionError(error);
    const isLost = isAnswered && isUnknownTask(error);
    if (isSession || isLost) view.update({ errorText: translate('err401') });
    // The service has forgotten the task: nothing more will come.
    if (isLost) view.update({ taskState: 'failed' });
    if (isAnswered) return !isSession && !isLost;
    if (delivery === 'sent' && mayHaveArrived(error)) return true;
    if (delivery) setDelivery(this.question, 'refused');
    return false;
  }

  /** Hands the answer to the store, at most once. */
  finish(mayReconnect: boolean): void {
    if (this.isFinished) return;
    if (!this.options.isActive(this)) {
      this.release();
      return;
    }
    this.flush();
    this.isFinished = true;
    const { view } = this.question;
    const { uiState, taskState, completedAt } = view.get();
    const hasEnded = isTurnEnding(taskState);
    view.update({ loading: false, connection: hasEnded ? 'ended' : 'interrupted' });
    this.release();
    writeBack(this.question, {
      init: true,
      isSaved: isHandedOver(view.get()),
      uiState,
      taskState,
      completedAt,
    });
    this.options.onFinish(mayReconnect && !hasEnded);
  }

  /** Shows what has arrived so far; what comes later is dropped. */
  flush(): void {
    this.reader?.flush();
  }

  close(): void {
    this.reader?.close();
  }

  /** Gives the client up; the conversation is no longer busy when nobody else has taken it since. */
  release(): void {
    const { client } = this.options;
    if (!giveUpClient(client, this)) return;
    const { store, item } = this.question;
    const { a2aClient, contextId, qaList } = store.getState().a2a;
    const isShown = qaList.some(({ index, taskId }) => index === item.index && taskId === item.taskId);
    if (a2aClient === client && contextId === this.contextId && isShown) {
      store.dispatch(a2aActions.setChatLoading(false));
    }
  }

  private async nameConversation(): Promise<void> {
    const { store, view, item } = this.question;
    const { uiState, taskState } = view.get();
    const isTwin = !!store.getState().a2a.qaContextInfo.personalAssistant;
    // An answer that goes on after a reconnection names the conversation when it is whole.
    if (window.orvexChatHidden || item.questionIndex !== 1 || isTwin || isTaskActive(taskState)) return;
    const { contextId } = this;
    const isWanted = () => this.options.isActive(this);
    const summary = await nameConversation(
      { contextId, question: questionWords(item.question), answer: lastAnswerText(uiState) },
      { tag: '[ChatListItem]', isWanted, readRecordId: () => store.getState().a2a.contextInfo.id },
    );
    if (summary && isWanted()) store.dispatch(a2aActions.setContextSummary({ contextId, summary }));
  }
}
