import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { newId } from '~/app/base/records/dataHelpers';
import { getAccountScope } from '~/app/net/accountScope';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';
import { handleStreamResponse, type StreamEventPayload } from '~/chat/engine/client/handleStreamResponse';
import { isTurnEnding } from '~/chat/engine/protocol/taskStates';
import { getLastComponentProps, hasAnswerContent, type UIState } from '~/chat/engine/protocol/UIState';
import {
  createChatContext,
  renameChat,
  saveTaskMappings,
  summarizeTopic,
} from '~/chat/engine/services/chatDataApi';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';
import { cancelTask } from '~/chat/engine/stream/cancelTask';
import { releaseStopSlot } from '~/chat/engine/stream/stopSlot';
import { UIStateBuilder } from '~/chat/engine/stream/UIStateBuilder';
import { createViewStore } from '~/chat/engine/stream/viewStore';
import type { AssetsChatItem, EmbeddedConversation } from './AssetsChatItem';
import {
  embeddedStreamParams,
  questionDetails,
  questionText,
  wordsOf,
  type QuestionDetails,
  type SendOptions,
  type StockContext,
} from './embeddedQuestion';
import { ASSETS_CHAT_RECORD_TYPE, type EmbeddedSource } from './embeddedSources';

/** A silent service doesn't hold a question back for longer. */
const FILING_LIMIT_MS = 10_000;

interface EmbeddedChatOptions {
  store: ConversationStore;
  source: EmbeddedSource;
  /** Null begins a new conversation. */
  conversation: EmbeddedConversation | null;
}

/** One question under way. */
interface Run {
  taskId: string;
  /** The user doesn't wait for it any more. */
  isStopped: boolean;
  text: string;
  builder: UIStateBuilder;
}

/** The conversation with one expert beside a screen: asks, follows the answer, stops it. One question at a time. */
export class EmbeddedChat {
  readonly view;
  private readonly client = createAgentClient();
  private run: Run | null = null;
  /** What the questions are about, on a security's page. */
  private stock: StockContext = { zoltCode: '', name: '', contextBlock: '' };

  constructor(private readonly options: EmbeddedChatOptions) {
    const { contextId = newId(), recordId, qas = [] } = options.conversation ?? {};
    this.view = createViewStore({ contextId, recordId, qas, isSending: false });
  }

  readonly setStock = (stock: StockContext): void => {
    this.stock = stock;
  };

  /** False when the question is ignored: it is empty, or another one is under way. */
  readonly send = (text: string, options: SendOptions = {}): boolean => {
    const words = text.trim();
    const { contextId, qas, isSending } = this.view.get();
    if (!words || isSending) return false;
    const { store, source } = this.options;
    const { a2a } = store.getState();
    const details = questionDetails(a2a, source, qas[qas.length - 1], options);
    const item: AssetsChatItem = {
      question: questionText(words, source, this.stock, a2a),
      words: wordsOf(words),
      answer: '',
      streaming: true,
      error: false,
      taskId: newId(),
      contextId,
      questionIndex: qas.length + 1,
      uiState: {},
      taskState: 'submitted',
      selectedSkillIds: details.skills.map(({ skillId }) => skillId),
      selectedSkills: details.skills,
    };
    const run: Run = { taskId: item.taskId, isStopped: false, text: '', builder: new UIStateBuilder() };
    this.run = run;
    this.view.update({ qas: [...qas, item], isSending: true });
    window.orvexChatAbort = { id: item.taskId, onAbort: this.stop };
    if (a2a.chatDoc.init && a2a.chatDoc.fulfilled) store.dispatch(a2aActions.clearChatDoc());
    if (source !== 'stock-detail' && a2a.selectedSecurities.length > 0) {
      store.dispatch(a2aActions.setSelectedSecurities([]));
    }
    void this.follow(run, item, qas.length, details);
    return true;
  };

  readonly stop = (): void => {
    const { run } = this;
    if (!run) return;
    run.isStopped = true;
    this.run = null;
    releaseStopSlot(run.taskId);
    this.change(run.taskId, { streaming: false, taskState: 'canceled' });
    this.view.update({ isSending: false });
    const { contextId } = this.view.get();
    void cancelTask(this.client, { id: run.taskId, contextId }, () => true);
  };

  private change(taskId: string, change: Partial<AssetsChatItem>): void {
    const { qas } = this.view.get();
    this.view.update({ qas: qas.map((item) => (item.taskId === taskId ? { ...item, ...change } : item)) });
  }

  private async follow(
    run: Run,
    item: AssetsChatItem,
    index: number,
    details: QuestionDetails,
  ): Promise<void> {
    let state = '';
    let hasFailed = false;
    try {
      const { identity } = getAccountScope();
      await this.file(item, details);
      // Stopped before it has left, a question never leaves.
      if (run.isStopped) return;
      // Nor does it leave as somebody else's.
      if (getAccountScope().identity !== identity) throw new Error('another user has signed in');
      const request = createJsonRpcRequest('message/stream', embeddedStreamParams(item, index, details));
      const events = this.client.sendMessageStreaming(request, { headers: { 'X-Routing-Key': item.taskId } });
      const draw = ({ parts, status }: StreamEventPayload) => {
        state = status ?? state;
        run.text += parts.map((part) => (part.kind === 'text' ? part.text : '')).join('');
        if (status && !run.isStopped) this.change(run.taskId, { taskState: status });
        run.builder.handleUIParts(parts, (uiState) => this.show(run, uiState), status);
      };
      await handleStreamResponse(events, {
        onMessage: draw,
        onArtifactUpdate: draw,
        onStatusUpdate: draw,
        onError: () => (hasFailed = true),
      });
    } catch (error) {
      console.error('[AssetsChatView] stream failed:', error);
      hasFailed = true;
    } finally {
      this.finish(run, item, state, hasFailed);
    }
    if (index === 0 && !run.isStopped) await this.nameConversation(run, item);
  }

  private show(run: Run, uiState: UIState): void {
    const { text } = getLastComponentProps(uiState, 'A2A.Markdown');
    run.text = (Array.isArray(text) ? text.join('') : String(text ?? '')) || run.text;
    this.change(run.taskId, { uiState, answer: run.text });
  }

  /** The service's last word on the task stands. */
  private finish(run: Run, { taskId, contextId }: AssetsChatItem, state: string, hasFailed: boolean): void {
    run.builder.finish((uiState) => this.show(run, uiState));
    if (run.isStopped) return;
    const isEmpty = !run.text.trim() && !hasAnswerContent(run.builder.uiState);
    if (isEmpty && !hasFailed) {
      console.warn('[AssetsChatView] stream ended without answer', {
        source: this.options.source,
        contextId,
        taskId,
      });
    }
    const error = hasFailed || isEmpty;
    const taskState = isTurnEnding(state) ? state : error ? 'failed' : 'completed';
    this.change(taskId, { answer: run.text, streaming: false, error, taskState });
    releaseStopSlot(taskId);
    if (this.run !== run) return;
    this.run = null;
    this.view.update({ isSending: false });
  }

  /** Files the conversation and the question; neither keeps the question from being asked. */
  private async file({ words = '', taskId, contextId }: AssetsChatItem, { chatMode }: QuestionDetails) {
    const businessCode = DEFAULT_BUSINESS_CODE;
    if (this.view.get().recordId === undefined) {
      const type = ASSETS_CHAT_RECORD_TYPE[this.options.source];
      const record = { contextId, title: words, businessCode, favoriteFlag: false, type };
      const recordId = await withTimeLimit(FILING_LIMIT_MS, async (signal) => {
        const create = async () => {
          const { code, data } = await createChatContext(record, signal);
          return code === 200 ? data?.id : undefined;
        };
        return (await create().catch(() => undefined)) ?? create();
      }).catch(() => undefined);
      if (recordId !== undefined) this.view.update({ recordId });
    }
    const mapping = { contextId, taskId, taskType: Number(chatMode), businessCode, source: 'pelmo' as const };
    await withTimeLimit(FILING_LIMIT_MS, (signal) =>
      saveTaskMappings({ mappings: [{ ...mapping, question: words }] }, signal),
    ).catch((error: unknown) => console.error('[AssetsChatView] addTask failed:', error));
  }

  /** The first answer gives the conversation its name. */
  private async nameConversation({ text: answer }: Run, { words, contextId }: AssetsChatItem): Promise<void> {
    if (!answer) return;
    try {
      const { data } = await summarizeTopic({ question: words, answer, contextId });
      const title = data.title.trim();
      const { recordId: id } = this.view.get();
      if (!title) return;
      if (id === undefined) {
        const { source } = this.options;
        console.warn('[AssetsChatView] skip updateTitle because history record id is missing', {
          source,
          contextId,
        });
      } else await renameChat({ id, title, contextId });
    } catch (error) {
      console.error('[AssetsChatView] titleGenerate failed:', error);
    }
  }
}
