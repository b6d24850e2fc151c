/*
 * Plays an agent in memory, so that streaming, resuming and cancelling can be run without a
 * server. A script holds events and the tree after each of them, and the agent reads its progress
 * from the clock, which starts with the first question that reaches it. A call is recorded,
 * offered to the intercept, and then meets any waiting trouble before the usual reply. A new
 * stream replays the script from its first event, while a resubscription starts from the tree of
 * the moment.
 */
import type { MessagePart, StreamResult, TaskState } from '../protocol/StreamEvent';
import type { UINode, UIPatchOp, UIState } from '../protocol/UIState';

/** An answer as the agent writes it: every step is one event, and every step's whole tree is known. */
interface Script {
  /**
   * Runs parallel to the events: trees[2] is what a reader holds after the first three events.
   */
  trees: UIState[];
  events: StreamResult[];
}

/**
 * The same seed gives the same script at every run. Seed 7 first gives 7 * 48271 = 337897, which a
 * limit of 12 turns into 1. The products stay below 2^53, so no digit is lost. A seed of 0 would
 * give nothing but 0.
 */
function randomFrom(seed: number) {
  let state = seed;
  return (limit: number) => {
    state = (state * 48271) % 2147483647;
    return state % limit;
  };
}

const clone = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

const uiEvent = (data: MessagePart['data'], type: string): StreamResult => ({
  kind: 'artifact-update',
  artifact: { name: 'update', parts: [{ kind: 'data', data, metadata: { type } }] },
});

const wholeTreeEvent = (tree: UIState): StreamResult => uiEvent({ __ui__: tree }, 'ui');
const patchEvent = (patch: UIPatchOp[]): StreamResult => uiEvent({ __ui_patch__: patch }, 'ui_patch');
const statusEvent = (state: TaskState, final = false): StreamResult => ({
  kind: 'status-update',
  status: { state, timestamp: '2026-03-02T09:30:00Z' },
  final,
});

/** Texts grow, steps are added and change their status, as in a real answer. */
export function seededScript(steps: number, seed = 7): Script {
  const random = randomFrom(seed);
  const root = { id: 'root', componentName: 'Root', children: [] as UINode[] };
  const trees: UIState[] = [clone(root)];
  const events: StreamResult[] = [wholeTreeEvent(clone(root))];
  for (let step = 1; step < steps; step += 1) {
    const last = root.children.length - 1;
    const text = `第${step}句 🌊 ${random(1e6)}. `;
    let patch: UIPatchOp;
    if (last < 0 || random(12) === 0) {
      const node = {
        id: `n${step}`,
        componentName: 'A2A.Markdown',
        properties: { text: [text], done: false },
      };
      // The patch holds a copy, since the node itself joins the root and later steps change it;
      // sharing it would put later texts into this event.
      patch = { op: 'add', path: '/children/-', value: clone(node) };
      root.children.push(node);
    } else if (random(9) === 0) {
      patch = { op: 'replace', path: `/children/${last}/properties/done`, value: true };
      root.children[last].properties!.done = true;
    } else {
      patch = { op: 'add', path: `/children/${last}/properties/text/-`, value: text };
      (root.children[last].properties!.text as string[]).push(text);
    }
    trees.push(clone(root));
    events.push(patchEvent([patch]));
  }
  return { trees, events };
}

/**
 * What happens to the first stream. "mute": the question arrives, and no answer begins; "lost": it never arrives. The
 * others strike after some events.
 */
export type Trouble =
  | { kind: 'cut' | 'close' | 'silence'; afterEvents: number }
  | { kind: 'mute' | 'lost'; afterEvents?: number };

interface Call {
  method: string;
  params: { id?: string; contextId?: string; message?: { taskId: string; messageId: string } };
}

export const json = (body: object, init?: ResponseInit) =>
  new Response(JSON.stringify(body), { headers: { 'Content-Type': 'application/json' }, ...init });

export const errorReply = (code: number, message: string) =>
  json({ jsonrpc: '2.0', error: { code, message } });

export const stoppedTask = (id?: string, state: TaskState = 'canceled') => ({
  kind: 'task',
  id,
  status: { state, timestamp: '2026-03-02T09:30:00Z' },
});

/**
 * Never resolves: only an abort ends the wait, as a rejection with an AbortError.
 */
const mute = (signal?: AbortSignal | null) =>
  new Promise<Response>((_resolve, reject) => {
    signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
  });

const EVENT_GAP_MS = 50;

/**
 * An agent in memory that speaks the protocol. Its task goes on whether anybody listens or not, and a resubscription
 * begins with the whole tree of that moment.
 */
export class TestAgent {
  readonly calls: Call[] = [];
  private startedAt: number | undefined;

  constructor(
    private readonly script: Script,
    /** Happens to the first stream only. */
    private trouble?: Trouble,
    /** Answers a call in place of the agent when it gives anything. */
    private readonly intercept: (
      call: Call,
      count: number,
    ) => Response | Promise<Response> | undefined = () => undefined,
  ) {}

  /** Happens to the next stream. */
  disturb(trouble: Trouble): void {
    this.trouble = trouble;
  }

  count(method: string): number {
    return this.calls.filter((call) => call.method === method).length;
  }

  answer(init: RequestInit): Response | Promise<Response> {
    const call = JSON.parse(String(init.body)) as Call;
    this.calls.push(call);
    // Counted after the recording, so the first call of a method comes with 1. An intercepted call
    // leaves the trouble waiting and doesn't start the task.
    const intercepted = this.intercept(call, this.count(call.method));
    if (intercepted) return intercepted;
    const { trouble } = this;
    // Cleared before it strikes, so that the client's next attempt runs undisturbed.
    this.trouble = undefined;
    // Comes before the start is set: with no earlier question, a resubscription then finds no task
    // and gets -32001.
    if (trouble?.kind === 'lost') return Promise.reject(new TypeError('Failed to fetch'));
    // Set before the mute check, so the task goes on behind a question that gets no answer. A
    // repeated question keeps the first start.
    if (call.method === 'message/stream') this.startedAt ??= Date.now();
    if (this.startedAt === undefined) return errorReply(-32001, 'Task not found');
    if (trouble?.kind === 'mute') return mute(init.signal);
    if (call.method === 'tasks/cancel') return json({ result: stoppedTask(call.params.id) });
    return this.stream(call.method === 'tasks/resubscribe', trouble, init.signal);
  }

  /**
   * How many events are written by now. At 120 ms it is floor(120 / 50) + 1 = 3, and it stops at
   * the script's length.
   */
  private get position(): number {
    return Math.min(
      this.script.events.length,
      Math.floor((Date.now() - (this.startedAt ?? 0)) / EVENT_GAP_MS) + 1,
    );
  }

  private stream(isResumed: boolean, trouble?: Trouble, signal?: AbortSignal | null): Response {
    const { trees, events } = this.script;
    const encoder = new TextEncoder();
    // The place in the script, while "delivered" counts the events of this stream alone. With 3
    // events written, a resumed stream sends trees[2] and goes on with events[3].
    let sent = isResumed ? this.position : 0;
    let delivered = 0;
    const body = new ReadableStream<Uint8Array>({
      start: (controller) => {
        const write = (result: StreamResult) =>
          controller.enqueue(encoder.encode(`data: ${JSON.stringify({ jsonrpc: '2.0', result })}\n\n`));
        const tick = () => {
          if (signal?.aborted) return;
          while (sent < this.position) {
            // Looked at only when a further event is due: if afterEvents isn't below the number
            // left to send, the stream completes as usual.
            if (trouble && delivered === trouble.afterEvents) {
              // The line ends within the next event.
              controller.enqueue(encoder.encode('data: {"jsonrpc":"2.0","result":{"kind":"sta'));
              if (trouble.kind === 'cut') controller.error(new TypeError('network error'));
              if (trouble.kind === 'close') controller.close();
              // A silence gets here with neither error nor close, and no timer follows, so the
              // reader waits until it aborts.
              return;
            }
            write(events[sent]);
            sent += 1;
            delivered += 1;
          }
          if (sent < events.length) {
            setTimeout(tick, EVENT_GAP_MS);
            return;
          }
          write(statusEvent('completed', true));
          controller.close();
        };
        signal?.addEventListener('abort', () => {
          try {
            controller.error(new DOMException('The operation was aborted.', 'AbortError'));
          } catch {
            // Closed already.
          }
        });
        write(statusEvent('working'));
        if (isResumed) write(wholeTreeEvent(trees[sent - 1]));
        tick();
      },
    });
    return new Response(body, { headers: { 'Content-Type': 'text/event-stream' } });
  }
}
