import { EventEmitter, on } from 'node:events';
import { AnswerNode, emptyAnswer } from './AnswerNode';
import {
  treeChanges,
  wholeTree,
  type AnswerComponent,
  type Message,
  type PatchOperation,
  type StreamResult,
  type Task,
  type TaskState,
} from './protocol';

/**
 * Writes an answer piece by piece. After each `yield` the piece goes out; the number says how many beats pass
 * before the next one. What it returns is the state in which the task ends.
 */
export type Writing = Generator<number | void, TaskState | void>;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** One question and the answer to it. It goes on whether or not anyone listens. */
export class AgentTask {
  private readonly tree: AnswerComponent;
  private readonly changes: PatchOperation[] = [];
  private readonly answer: AnswerNode;
  private readonly listeners = new EventEmitter().setMaxListeners(0);
  private state: TaskState = 'submitted';
  private timestamp = new Date().toISOString();
  private sent = 0;

  constructor(
    readonly id: string,
    readonly contextId: string,
    private readonly question: Message,
  ) {
    this.tree = emptyAnswer(id.slice(-8));
    this.answer = new AnswerNode(this.tree, this.changes);
  }

  get isRunning(): boolean {
    return this.state === 'submitted' || this.state === 'working';
  }

  snapshot(): Task {
    return {
      kind: 'task',
      id: this.id,
      contextId: this.contextId,
      status: { state: this.state, timestamp: this.timestamp },
      history: [this.question],
      artifacts: this.tree.children.length ? [{ name: 'UIState', parts: [wholeTree(this.tree)] }] : [],
      metadata: { repoId: this.contextId },
    };
  }

  /** The beginning of what the answer says, without its tables, charts and signs. */
  firstWords(length: number): string {
    const texts = this.tree.children
      .filter(({ componentName }) => componentName === 'A2A.Markdown')
      .map(({ properties }) => (properties.text as string[]).join(''));
    return texts
      .join('\n')
      .replace(/^>>>[^]*?^<<<$|^[|#].*$|^[-*] /gm, '')
      .replace(/\[([^\]]*)\]\([^)]*\)|\*\*/g, '$1')
      .replace(/\s+/g, ' ')
      .trim()
      .slice(0, length);
  }

  /** The task as it stands, then everything that happens to it, each as JSON. */
  follow(signal: AbortSignal): AsyncIterable<string> {
    const first = JSON.stringify(this.snapshot());
    // Listens from now on, not only from the first time that someone reads.
    const rest = this.isRunning ? on(this.listeners, 'result', { signal, close: ['end'] }) : [];
    return (async function* () {
      yield first;
      for await (const [result] of rest as AsyncIterable<[string]>) yield result;
    })();
  }

  async play(write: (answer: AnswerNode) => Writing, beatMs: () => number): Promise<void> {
    try {
      const writing = write(this.answer);
      for (;;) {
        const { done, value } = writing.next();
        if (done) return this.end(value ?? 'completed');
        this.sendChanges();
        await pause(beatMs() * Number(value ?? 1));
        if (!this.isRunning) return undefined;
      }
    } catch (error) {
      console.error(error);
      return this.end('failed');
    }
  }

  cancel(): void {
    if (!this.tree.children.some(({ componentName }) => componentName === 'A2A.Markdown'))
      this.answer.add('Markdown', { text: [] });
    this.answer.add('ResetQuestion');
    this.end('canceled');
  }

  private end(state: TaskState): void {
    this.sendChanges();
    this.enter(state);
    this.publish({ ...this.place(), kind: 'status-update', status: this.status(), final: true });
    this.listeners.emit('end');
  }

  private place = () => ({ taskId: this.id, contextId: this.contextId });
  private status = () => ({ state: this.state, timestamp: this.timestamp });

  private enter(state: TaskState): void {
    this.state = state;
    this.timestamp = new Date().toISOString();
  }

  private sendChanges(): void {
    const operations = this.changes.splice(0);
    if (!operations.length) return;
    if (this.state === 'submitted') {
      this.enter('working');
      const message = { messageId: `${this.id}-0`, parts: [wholeTree(this.tree)] };
      const status = { ...this.status(), message };
      return this.publish({ ...this.place(), kind: 'status-update', status, final: false });
    }
    const parts = [treeChanges(operations)];
    this.sent += 1;
    return this.publish(
      operations.every(({ path }) => path.endsWith('/text/-'))
        ? { ...this.place(), kind: 'artifact-update', artifact: { name: 'UIState', parts } }
        : { kind: 'message', messageId: `${this.id}-${this.sent}`, parts },
    );
  }

  private publish(result: StreamResult): void {
    // As text at once: the tree goes on growing.
    this.listeners.emit('result', JSON.stringify(result));
  }
}
