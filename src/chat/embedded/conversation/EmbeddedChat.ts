import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { createViewStore } from '~/app/base/createViewStore';
import { newId } from '~/app/base/records/dataHelpers';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { isSessionError } from '~/app/net/sessionRecovery';
import { isUnknownTask } from '~/chat/engine/client/a2aErrors';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';
import type { StreamEventPayload } from '~/chat/engine/client/handleStreamResponse';
import { questionWords } from '~/chat/engine/conversation/questionWords';
import { fileConversation } from '~/chat/engine/filing/fileConversation';
import { fileQuestion } from '~/chat/engine/filing/fileQuestion';
import { nameConversation } from '~/chat/engine/filing/nameConversation';
import { isTaskActive, isTurnEnding } from '~/chat/engine/protocol/taskStates';
import { lastAnswerText, hasAnswerContent, type UIState } from '~/chat/engine/protocol/UIState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';
import { AnswerReader } from '~/chat/engine/stream/AnswerReader';
import { cancelTask } from '~/chat/engine/stream/cancelTask';
import { watchConnection } from '~/chat/engine/stream/connectionEvents';
import { releaseStopSlot } from '~/chat/engine/stream/stopSlot';
import type { AssetsChatItem, EmbeddedConversation } from './AssetsChatItem';
import {
  embeddedStreamParams,
  questionDetails,
  embeddedQuestionText,
  type QuestionDetails,
  type QuestionSetting,
  type SendOptions,
} from './embeddedQuestion';
import { ASSETS_CHAT_RECORD_TYPE, type EmbeddedSource } from './embeddedSources';

/** A silent service doesn't hold a question back for longer. */
const FILING_LIMIT_MS = 10_000;
const filingLimits = { limitMs: FILING_LIMIT_MS };
const businessCode = DEFAULT_BUSINESS_CODE;

interface EmbeddedChatOptions {
  store: ConversationStore;
  source: EmbeddedSource;
  /** Null begins a new conversation. */
  conversation: EmbeddedConversation | null;
  /** Somebody else keeps the conversation: nothing may change it that he doesn't expect any more. */
  isControlled?: boolean;
}

/** One question under way. */
interface Run {
  item: AssetsChatItem;
  details: QuestionDetails;
  /** What is sent. */
  question: string;
  isFirst: boolean;
  /** Who has asked. */
  identity: string;
  /** There once the question has left. */
  reader?: AnswerReader;
  /** The user doesn't wait for it any more. */
  isStopped: boolean;
  text: string;
  uiState: UIState;
  /** What the service has last said of the task. */
  state: string;
  /** An event that can't be read. */
  hasFailed: boolean;
}

const NEW_RUN = { isStopped: false, text: '', uiState: {}, state: '', hasFailed: false };

const LONGEST_PAUSE_MS = 30_000;

/** Ends early when the line, the reader or a new session is back. */
const pause = (milliseconds: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer);
      unwatch();
      resolve();
    };
    const timer = setTimeout(end, milliseconds);
    const unwatch = watchConnection({ onOffline: () => {}, onBack: end });
  });

/** Hosts may change the user without a word. */
const isHis = ({ identity }: Run) => isPresentIdentity(identity);

/** The conversation with one expert beside a screen: asks, follows the answer, stops it. One question at a time. */
export class EmbeddedChat {
  readonly view;
  private readonly client = createAgentClient();
  private run: Run | null = null;
  private setting: QuestionSetting = {};

  constructor(private readonly options: EmbeddedChatOptions) {
    const { contextId, recordId, qas = [] } = options.conversation ?? {};
    this.view = createViewStore({ contextId: contextId || newId(), recordId, qas, isSending: false });
  }

  readonly setSetting = (setting: QuestionSetting): void => {
    this.setting = setting;
  };

  /** False when the question is ignored: it is empty, another one is under way, or none may be asked now. */
  readonly send = (text: string, options: SendOptions = {}, again?: AssetsChatItem): boolean => {
    const words = text.trim();
    const { contextId, qas, isSending } = this.view.get();
    const { canSend = () => true } = this.setting;
    if (!words || isSending || !canSend()) return false;
    const { store, source } = this.options;
    const present = store.getState().a2a;
    const a2a = again ? { ...present, selectedSkills: again.selectedSkills } : present;
    const last = qas[qas.length - 1] as AssetsChatItem | undefined;
    const details = questionDetails(a2a, source, this.setting, last, options);
    // What the screen tells with a question is told anew; securities that went along are no longer chosen.
    const isTold = source === 'meeting' || source === 'stock-detail';
    const question =
      again && !isTold ? again.question : embeddedQuestionText(words, source, this.setting, a2a);
    const item: AssetsChatItem = {
      question: source === 'meeting' ? words : question,
      words: questionWords(words),
      answer: '',
      streaming: true,
      error: false,
      taskId: newId(),
      contextId,
      questionIndex: (last?.questionIndex ?? 0) + 1,
      uiState: {},
      taskState: 'submitted',
      selectedSkillIds: details.skills.map(({ skillId }) => skillId),
      selectedSkills: details.skills,
    };
    const { identity } = getAccountScope();
    this.run = { ...NEW_RUN, item, details, question, isFirst: !last, identity };
    this.view.update({ qas: [...qas, item], isSending: true });
    window.orvexChatAbort = { id: item.taskId, onAbort: this.stop };
    if (a2a.chatDoc.init && a2a.chatDoc.fulfilled) store.dispatch(a2aActions.clearChatDoc());
    if (source !== 'stock-detail' && a2a.selectedSecurities.length > 0) {
      store.dispatch(a2aActions.setSelectedSecurities([]));
    }
    void this.follow(this.run, qas.length);
    return true;
  };

  /** The last question once more, with all that belongs to it. */
  readonly askAgain = (): void => {
    const { qas } = this.view.get();
    const last = qas[qas.length - 1] as AssetsChatItem | undefined;
    if (last) this.send(last.words ?? last.question, {}, last);
  };

  readonly stop = (): void => {
    const run = this.leave();
    if (!run) return;
    const { taskId, contextId } = run.item;
    this.change(taskId, { streaming: false, taskState: 'canceled' });
    this.view.update({ isSending: false });
    void cancelTask(this.client, { id: taskId, contextId }, () => true);
  };

  /** Stops waiting for an answer without a word to the agent. */
  readonly leave = (): Run | null => {
    const { run } = this;
    if (!run) return null;
    run.isStopped = true;
    this.run = null;
    releaseStopSlot(run.item.taskId);
    if (this.options.isControlled) run.reader?.close();
    return run;
  };

  restart(): void {
    this.leave();
    this.view.update({ contextId: newId(), recordId: undefined, qas: [], isSending: false });
  }

  private change(taskId: string, change: Partial<AssetsChatItem>): void {
    const { qas } = this.view.get();
    this.view.update({ qas: qas.map((item) => (item.taskId === taskId ? { ...item, ...change } : item)) });
  }

  /** Late events may still fill in the answer of a conversation that is kept here. */
  private isDropped({ isStopped }: Run): boolean {
    const { canSend = () => true } = this.setting;
    return !!this.options.isControlled && (isStopped || !canSend());
  }

  private async follow(run: Run, index: number): Promise<void> {
    const { item, details, question } = run;
    try {
      const patience = new Promise((resolve) => setTimeout(resolve, FILING_LIMIT_MS));
      await Promise.race([this.file(item, details), patience]);
      // Stopped before it has left, a question never leaves.
      if (run.isStopped || this.isDropped(run)) return;
      // Nor does it leave as somebody else's.
      if (!isHis(run)) throw new Error('another user has signed in');
      const params = embeddedStreamParams(item, question, index, details);
      await this.read(run, createJsonRpcRequest('message/stream', params));
    } catch (error) {
      if (!run.isStopped) console.error('[AssetsChatView] stream failed:', error);
      run.hasFailed = true;
    } finally {
      this.finish(run);
    }
    if (run.isStopped || !isHis(run)) return;
    // An answered question is to be found again.
    await this.register(item);
    if (run.isFirst) await this.nameConversation(run);
  }

  /** A line that ends while the agent still works has lost the rest of the answer: it is taken up again. */
  private async read(run: Run, first: ReturnType<typeof createJsonRpcRequest>): Promise<void> {
    const { taskId: id, contextId } = run.item;
    let request = first;
    for (let attempt = 0; ; attempt += 1) {
      run.reader = new AnswerReader(this.client, {
        isLive: () => !this.isDropped(run),
        onEvent: (payload) => this.noteProgress(run, payload),
        onTree: (uiState) => this.show(run, uiState),
        onError: () => (run.hasFailed = true),
      });
      try {
        await run.reader.read(request);
      } catch (error) {
        if (!isTaskActive(run.state) || isUnknownTask(error) || isSessionError(error)) throw error;
      }
      const isWanted = () => isTaskActive(run.state) && !run.isStopped && !this.isDropped(run) && isHis(run);
      if (!isWanted()) return;
      run.reader.flush();
      await pause(Math.min(LONGEST_PAUSE_MS, 1000 * 2 ** attempt));
      if (!isWanted()) return;
      request = createJsonRpcRequest('tasks/resubscribe', { id, contextId });
    }
  }

  private noteProgress(run: Run, { parts, status }: StreamEventPayload): void {
    run.text += parts.map((part) => (part.kind === 'text' ? part.text : '')).join('');
    if (!status) return;
    run.state = status;
    if (!run.isStopped) this.change(run.item.taskId, { taskState: status });
  }

  private show(run: Run, uiState: UIState): void {
    run.uiState = uiState;
    run.text = lastAnswerText(uiState) || run.text;
    this.change(run.item.taskId, { uiState, answer: run.text });
  }

  /** The service's last word on the task stands. */
  private finish(run: Run): void {
    const { taskId, contextId } = run.item;
    run.reader?.flush();
    if (run.isStopped) return;
    const { state, text, uiState, hasFailed } = run;
    const isEmpty = !text.trim() && !hasAnswerContent(uiState);
    if (isEmpty && !hasFailed) {
      const { source } = this.options;
      console.warn('[AssetsChatView] stream ended without answer', { source, contextId, taskId });
    }
    const error = hasFailed || (isEmpty && state !== 'canceled');
    const isTold = isTurnEnding(state) && !(error && state === 'completed');
    const taskState = isTold ? state : error ? 'failed' : 'completed';
    if (!this.isDropped(run)) this.change(taskId, { answer: text, streaming: false, error, taskState });
    releaseStopSlot(taskId);
    if (this.run !== run) return;
    this.run = null;
    this.view.update({ isSending: false });
  }

  /** Files the conversation and the question; neither keeps the question from being asked. */
  private async file(item: AssetsChatItem, { chatMode }: QuestionDetails): Promise<void> {
    await this.register(item);
    const { words = '', taskId, contextId } = item;
    const mapping = { contextId, taskId, taskType: Number(chatMode), businessCode, source: 'pelmo' as const };
    await fileQuestion({ mappings: [{ ...mapping, question: words }] }, filingLimits).catch(
      (error: unknown) => console.error('[AssetsChatView] addTask failed:', error),
    );
  }

  private async register({ words = '', contextId }: AssetsChatItem): Promise<void> {
    const isUnlisted = () => {
      const { contextId: present, recordId } = this.view.get();
      return present === contextId && recordId === undefined;
    };
    if (!isUnlisted()) return;
    const type = ASSETS_CHAT_RECORD_TYPE[this.options.source];
    const record = { contextId, title: words, businessCode, favoriteFlag: false, type };
    const recordId = (await fileConversation(record, filingLimits))?.id;
    if (recordId !== undefined && isUnlisted()) this.view.update({ recordId });
  }

  private async nameConversation(run: Run): Promise<void> {
    const { words = '', contextId } = run.item;
    const readRecordId = () => {
      const { contextId: present, recordId } = this.view.get();
      return present === contextId ? recordId : undefined;
    };
    const isWanted = () => isHis(run);
    const options = { tag: '[AssetsChatView]', isWanted, readRecordId };
    await nameConversation({ contextId, question: words, answer: run.text }, options);
  }
}
