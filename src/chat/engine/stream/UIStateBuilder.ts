import { isRecord } from '~/app/base/records/read';
import type { MessagePart, TaskState } from '../protocol/StreamEvent';
import { isFlushingState, isTaskFinished } from '../protocol/taskStates';
import { treeEditor } from './treeEditor';
import { soundTree, type UIPatchOp, type UIState } from '../protocol/UIState';

/** A burst of events costs one drawing. */
const FLUSH_DELAY_MS = 50;

type OnUpdate = (state: UIState) => void;

const nothing = () => undefined;

const isAnswerPart = ({ metadata }: MessagePart) => metadata?.type === 'ui' || metadata?.type === 'ui_patch';

/** A whole tree, or the operations of a patch. */
function itemsOf({ data }: MessagePart): unknown[] {
  // Some services write null for what is absent.
  if (data?.__ui__) return [data.__ui__];
  const patch: unknown = data?.__ui_patch__;
  return Array.isArray(patch) ? patch : patch === undefined ? [] : [patch];
}

const isWholeTree = (item: unknown): item is UIState => isRecord(item) && !item.op;

/**
 * Turns the stream of one run into one growing tree. The first tree is handed over at once, later changes every 50 ms,
 * the rest when the task ends.
 */
export class UIStateBuilder {
  /** Whole trees and patch operations since the last flush, in order of arrival. */
  pendingEvents: unknown[] = [];
  uiTimer: ReturnType<typeof setTimeout> | null = null;
  isFirst = true;
  /** From now on only a final flush hands anything over. */
  done = false;

  constructor(public uiState: UIState = {}) {}

  handleUIParts(
    parts: MessagePart[] = [],
    onUpdate: OnUpdate = nothing,
    taskState?: TaskState,
    afterFlush: () => void = nothing,
  ): UIState {
    for (const part of parts.filter(isAnswerPart)) {
      for (const item of itemsOf(part)) this.pendingEvents.push(item);
    }
    if (this.uiTimer !== null) {
      if (isFlushingState(taskState)) {
        // A task that waits for the user, or whose state is unknown, may still send parts.
        this.done = isTaskFinished(taskState);
        this.isEndhandlePendingEvents(onUpdate);
      }
      return this.uiState;
    }
    this.scheduleFlush(onUpdate, afterFlush);
    if (this.isFirst && this.pendingEvents.some(isWholeTree)) {
      this.flush(onUpdate);
      afterFlush();
    }
    this.isFirst = false;
    return this.uiState;
  }

  scheduleFlush(onUpdate: OnUpdate, afterFlush: () => void): void {
    this.uiTimer = setTimeout(() => {
      this.handlePendingEvents(onUpdate);
      afterFlush();
    }, FLUSH_DELAY_MS);
  }

  /** The scheduled flush. */
  handlePendingEvents(onUpdate: OnUpdate): void {
    this.uiTimer = null;
    if (!this.done) this.flush(onUpdate);
  }

  /** The final flush: it brings the tree up to date even after the task has ended. */
  isEndhandlePendingEvents(onUpdate: OnUpdate): void {
    if (this.uiTimer !== null) clearTimeout(this.uiTimer);
    this.uiTimer = null;
    this.flush(onUpdate);
  }

  /** Ends a run: what is pending is handed over, what comes later is dropped. */
  finish(onUpdate: OnUpdate): void {
    this.isEndhandlePendingEvents(onUpdate);
    this.done = true;
  }

  private flush(onUpdate: OnUpdate): void {
    if (this.pendingEvents.length === 0) return;
    const batch = this.pendingEvents;
    this.pendingEvents = [];
    const last = batch[batch.length - 1];
    this.uiState = isWholeTree(last) ? last : applied(this.uiState, batch);
    // A new object at each flush, so that the view notices it. Later patches count on the tree as the agent has it.
    onUpdate({ ...soundTree(this.uiState) });
  }
}

/** One item that doesn't fit must not cost the others of its batch. */
function applied(state: UIState, batch: unknown[]): UIState {
  let editor = treeEditor(state);
  for (const item of batch) {
    if (isWholeTree(item)) {
      editor = treeEditor(item);
      continue;
    }
    try {
      editor.apply(item as UIPatchOp);
    } catch (error) {
      console.warn('[UIStateBuilder] skip refused patch:', item, error);
    }
  }
  return editor.root as UIState;
}
