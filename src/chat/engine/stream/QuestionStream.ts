import type { A2AClient } from '../client/A2AClient';
import { AnswerRun } from './AnswerRun';
import { cancelTask, readStoppedAnswer } from './cancelTask';
import { isOffline, watchConnection } from './connectionEvents';
import type { ConversationStore } from '../store/ConversationStore';
import { isAnswerAwaited, type QAItem } from '../conversation/QAItem';
import { createQuestion, isHandedOver, writeBack, type Question, type StreamView } from './Question';
import { keepStopping } from './keepStopping';
import { releaseStopSlot } from './stopSlot';

const MAX_RECONNECT_DELAY_MS = 30_000;
/** After which a stop that nobody has confirmed is asked for again. */
const STOP_AGAIN_MS = 10_000;

export interface StreamOptions {
  readOnly?: boolean;
  /** Given for a work agent: its stream ends with whoever is signed in. */
  workIdentity?: () => { signal: AbortSignal };
}

/** Whatever makes the present run outdated when it changes. */
interface Place {
  contextId: string;
  client: A2AClient | null;
  isHidden: boolean;
  taskId: string;
}

/** Keeps the answer of one question coming as long as the question is on the screen: starts, reconnects, stops. */
export class QuestionStream {
  private readonly question: Question;
  private readonly readOnly: boolean;
  private readonly workIdentity: StreamOptions['workIdentity'];
  private run: AnswerRun | null = null;
  private place: Place | null = null;
  /** After a session error, or the end of the turn, only the user or the line's return leads to another attempt. */
  private mayReconnect = false;
  private reconnectTimer?: ReturnType<typeof setTimeout>;
  private isStopping = false;

  constructor(
    store: ConversationStore,
    item: QAItem,
    { readOnly = false, workIdentity }: StreamOptions = {},
  ) {
    this.readOnly = readOnly;
    this.question = createQuestion(store, item, { readOnly, workAgent: !!workIdentity });
    this.workIdentity = workIdentity;
  }

  readonly getView = (): StreamView => this.question.view.get();
  readonly subscribe = (listener: () => void): (() => void) => this.question.view.subscribe(listener);

  /** Begins with the question's appearance on the screen and ends with the returned undo. */
  readonly connect = (): (() => void) => {
    if (this.readOnly) return () => undefined;
    const { store, view } = this.question;
    const identity = this.workIdentity?.().signal;
    const undo = [
      view.subscribe(() => this.updateStopSlot()),
      store.subscribe(() => this.followStore()),
      watchConnection({ onOffline: () => this.goOffline(), onBack: () => this.comeBack() }),
    ];
    const disconnect = () => {
      undo.forEach((end) => end());
      identity?.removeEventListener('abort', disconnect);
      this.leaveStop();
      this.place = null;
      this.leaveRun();
      releaseStopSlot(this.question.item.taskId);
    };
    identity?.addEventListener('abort', disconnect);
    this.followStore();
    return disconnect;
  };

  /** The record in the store has changed: by this stream, or by a loader or another page. */
  setItem(item: QAItem): void {
    const before = this.question.item;
    if (item === before) return;
    this.question.item = item;
    // A run knows better than the record, which it writes at its end.
    if (!this.isRunning) {
      this.question.view.update({
        ...(item.init && item.uiState !== before.uiState && { uiState: item.uiState }),
        ...(item.taskState !== before.taskState && { taskState: item.taskState }),
        ...(item.cancelPending !== before.cancelPending && { stopRequested: !!item.cancelPending }),
      });
    }
    if (this.place) this.followStore();
  }

  /** The user doesn't want to wait for the next attempt. */
  readonly reconnectNow = (): void => {
    this.question.view.update({ reconnections: 0 });
    this.mayReconnect = true;
    this.planReconnection();
  };

  /** The question failed before anything came: it goes out again as the same question. */
  readonly askAgain = (): void => {
    if (this.place && !this.isRunning) this.start();
  };

  private get isRunning(): boolean {
    return !!this.run && !this.run.isFinished;
  }

  private followStore(): void {
    const { store, item } = this.question;
    const { a2a, app } = store.getState();
    const { contextId, a2aClient: client } = a2a;
    const place: Place = { contextId, client, isHidden: app.isHidden, taskId: item.taskId };
    const before = this.place;
    const isSame =
      before && (Object.keys(place) as (keyof Place)[]).every((key) => before[key] === place[key]);
    if (isSame) {
      this.updateStopSlot();
      return;
    }
    if (before?.contextId !== contextId) this.leaveStop();
    this.place = place;
    this.leaveRun();
    const view = this.getView();
    const isWanted = (!item.init || isAnswerAwaited(view)) && !view.stopRequested && !place.isHidden;
    // Another conversation may have taken the list while this question is still on the screen.
    if (isWanted && a2a.qaList.some(({ index }) => index === item.index)) this.start();
    this.planStop(0);
    this.updateStopSlot();
  }

  private start(): void {
    const client = this.place?.client;
    if (!client) return;
    clearTimeout(this.reconnectTimer);
    this.run = new AnswerRun(this.question, {
      client,
      isActive: (run) => run === this.run,
      onFinish: (mayReconnect) => {
        this.mayReconnect = mayReconnect;
        // A line that works for a while each time gets short pauses, never none.
        const { reconnections } = this.getView();
        if (this.run?.hasBroughtNews && reconnections > 1) this.question.view.update({ reconnections: 1 });
        this.planReconnection();
      },
    });
    void this.run.follow();
    this.updateStopSlot(true);
  }

  /** The present run changes nothing any more; its line is closed. */
  private leaveRun(): void {
    clearTimeout(this.reconnectTimer);
    const { run } = this;
    this.run = null;
    if (!run || run.isFinished) return;
    this.question.view.update({ loading: false, connection: 'interrupted' });
    run.release();
    run.close();
  }

  private planReconnection(): void {
    clearTimeout(this.reconnectTimer);
    const view = this.getView();
    const isWanted =
      this.mayReconnect && isAnswerAwaited(view) && view.connection === 'interrupted' && !view.stopRequested;
    if (!isWanted || !this.place || this.place.isHidden || view.offline || this.isRunning) return;
    const { reconnections } = view;
    const delay = reconnections === 0 ? 0 : Math.min(MAX_RECONNECT_DELAY_MS, 1000 * 2 ** reconnections);
    this.reconnectTimer = setTimeout(() => {
      if (isOffline()) return;
      this.question.view.update({ reconnections: reconnections + 1 });
      this.start();
    }, delay);
  }

  private goOffline(): void {
    this.question.view.update({ offline: true });
    this.mayReconnect = true;
    clearTimeout(this.reconnectTimer);
    if (!this.isRunning || !isAnswerAwaited(this.getView())) return;
    this.run?.close();
    this.run?.finish(true);
  }

  private comeBack(): void {
    this.question.view.update({ offline: false });
    this.reconnectNow();
    this.planStop(0);
  }

  /** A stop that didn't reach the agent is asked for until it does: the conversation is closed to questions so long. */
  private planStop(delay: number): void {
    if (!this.getView().stopRequested || !this.place || this.place.isHidden) return;
    clearTimeout(this.reconnectTimer);
    this.reconnectTimer = setTimeout(() => {
      if (this.getView().stopRequested && !isOffline()) void this.stop();
    }, delay);
  }

  /** A stop that isn't confirmed yet goes on without the question's row. */
  private leaveStop(): void {
    const { client, contextId } = this.place ?? {};
    if (!client || !contextId || !this.getView().stopRequested) return;
    keepStopping(client, { id: this.question.item.taskId, contextId });
  }

  /** The composer's stop button belongs to the answer that began last; when that ends, to another that still runs. */
  private updateStopSlot(takeOver = false): void {
    const { taskId } = this.question.item;
    const view = this.getView();
    const isStoppable = view.loading || isAnswerAwaited(view) || view.stopRequested;
    if (!isStoppable || !this.place || this.place.isHidden) releaseStopSlot(taskId);
    else if (takeOver || !window.orvexChatAbort) {
      window.orvexChatAbort = { id: taskId, onAbort: () => void this.stop() };
    }
  }

  private async stop(): Promise<void> {
    const { store, item } = this.question;
    const { qaList } = store.getState().a2a;
    const isListed = qaList.some(({ index, taskId }) => index === item.index && taskId === item.taskId);
    if (this.isStopping || !this.place || !isListed) return;
    this.isStopping = true;
    try {
      this.run?.flush();
      this.leaveRun();
      await this.cancel(this.place);
    } finally {
      this.isStopping = false;
      this.planStop(STOP_AGAIN_MS);
    }
  }

  private async cancel({ client, contextId }: Place): Promise<void> {
    const { store, view, item } = this.question;
    // What was never sent needs nobody's consent.
    const isSent = isHandedOver(view.get());
    view.update({
      stopRequested: isSent,
      connection: isSent ? 'interrupted' : 'ended',
      ...(!isSent && { taskState: 'canceled' }),
    });
    const { uiState, taskState } = view.get();
    writeBack(this.question, { init: true, isSaved: isSent, uiState, taskState, cancelPending: isSent });
    if (!isSent || !client) return;
    const lastIndex = () => store.getState().a2a.qaList.slice(-1)[0]?.index;
    const last = lastIndex();
    const isWanted = () => {
      const { a2a } = store.getState();
      return a2a.contextId === contextId && a2a.a2aClient === client && this.run === null;
    };
    const task = await cancelTask(client, { id: item.taskId, contextId }, isWanted);
    // A question that was asked meanwhile has the conversation now.
    if (isWanted() && lastIndex() === last) this.confirmStop(task, contextId);
  }

  private confirmStop(task: Awaited<ReturnType<typeof cancelTask>>, contextId: string): void {
    const { view, item } = this.question;
    const end = readStoppedAnswer(task, item.taskId, [contextId, item.itemContextId]);
    if (!end) return;
    view.update({ ...end, stopRequested: false, connection: 'ended' });
    const { uiState, taskState, completedAt } = view.get();
    writeBack(this.question, {
      init: true,
      isSaved: true,
      uiState,
      taskState,
      completedAt,
      cancelPending: false,
    });
  }
}
