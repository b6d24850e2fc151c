import { recordsOf } from '~/app/base/records/read';
import type {
  A2ATask,
  Artifact,
  MessagePart,
  StreamEvent,
  StreamResult,
  TaskState,
} from '../protocol/StreamEvent';

/** One event in the form that its readers need, whatever its kind. */
export interface StreamEventPayload {
  /** Empty when the event has none. */
  result: StreamResult | { kind?: undefined; metadata?: undefined };
  parts: MessagePart[];
  artifact?: Artifact;
  messageId?: string;
  status?: TaskState;
  /** Only for a snapshot of the whole task. */
  task?: A2ATask;
  kind?: 'task';
}

export interface StreamHandlers {
  onTaskEnd?: () => void;
  /** Called for every event, before its own handler. */
  onEventStart?: (payload: StreamEventPayload) => void;
  onMessage?: (payload: StreamEventPayload) => void;
  onArtifactUpdate?: (payload: StreamEventPayload) => void;
  onStatusUpdate?: (payload: StreamEventPayload) => void;
  onError?: (failure: { event: StreamEvent } | { error: unknown }) => void;
}

/** The artifact that holds the whole answer; of several the last. */
export const answerArtifact = (task: A2ATask | null | undefined): Artifact | undefined =>
  recordsOf(task?.artifacts)
    .filter(({ name }) => name === 'UIState')
    .pop();

/** What the artifact holds is the answer by its name, also where its parts don't say so. */
const answerParts = (task: A2ATask): MessagePart[] =>
  recordsOf(answerArtifact(task)?.parts).map((part) =>
    part.data?.__ui__ ? { ...part, metadata: { ...part.metadata, type: 'ui' } } : part,
  );

function payloadOf(event: StreamEvent): StreamEventPayload {
  const result: StreamEventPayload['result'] = event.result ?? {};
  const { parts, artifact, status } = result as {
    parts?: MessagePart[];
    artifact?: Artifact;
    status?: A2ATask['status'];
  };
  const payload: StreamEventPayload = {
    result,
    parts: recordsOf(parts ?? status?.message?.parts ?? artifact?.parts),
    artifact,
    messageId: status?.message?.messageId,
    status: status?.state,
  };
  if (result.kind !== 'task') return payload;
  return { ...payload, kind: 'task', task: result, parts: answerParts(result) };
}

function dispatchEvent(event: StreamEvent, handlers: StreamHandlers): void {
  const payload = payloadOf(event);
  handlers.onEventStart?.(payload);
  switch (payload.result.kind) {
    case 'message':
      return handlers.onMessage?.(payload);
    case 'artifact-update':
      return handlers.onArtifactUpdate?.(payload);
    case 'status-update':
    case 'task':
      return handlers.onStatusUpdate?.(payload);
    default:
      return handlers.onError?.({ event });
  }
}

/** Walks a stream. A handler that throws is reported and the walk goes on; a stream that fails rejects. */
export async function handleStreamResponse(
  events: AsyncIterable<StreamEvent>,
  handlers: StreamHandlers,
): Promise<void> {
  for await (const event of events) {
    try {
      dispatchEvent(event, handlers);
    } catch (error) {
      console.error('handleStreamResponse error', error);
      handlers.onError?.({ error });
    }
  }
  try {
    handlers.onTaskEnd?.();
  } catch (error) {
    console.error('handleStreamResponse onTaskEnd error', error);
    handlers.onError?.({ error });
  }
}
