/** One component of an answer; the root is called "Root". */
export interface AnswerComponent {
  id: string;
  componentName: string;
  sort: number;
  properties: Record<string, unknown>;
  children: AnswerComponent[];
}

/** RFC 6902. */
export type PatchOperation =
  { op: 'add' | 'replace'; path: string; value: unknown } | { op: 'remove'; path: string };

export type TaskState = 'submitted' | 'working' | 'input-required' | 'completed' | 'failed' | 'canceled';

export interface Part {
  kind: 'text' | 'data';
  text?: string;
  data?: Record<string, unknown>;
  metadata?: Record<string, unknown>;
}

export interface Message {
  messageId: string;
  role: string;
  kind: 'message';
  parts: Part[];
  contextId?: string;
  taskId?: string;
  referenceTaskIds?: string[];
}

interface TaskStatus {
  state: TaskState;
  timestamp: string;
  message?: { messageId: string; parts: Part[] };
}

interface Artifact {
  name: string;
  parts: Part[];
}

export interface Task {
  kind: 'task';
  id: string;
  contextId: string;
  status: TaskStatus;
  history: Message[];
  artifacts: Artifact[];
  metadata: { repoId: string };
}

export type StreamResult =
  | Task
  | { kind: 'message'; messageId: string; parts: Part[] }
  | { kind: 'artifact-update'; taskId: string; contextId: string; artifact: Artifact }
  | { kind: 'status-update'; taskId: string; contextId: string; status: TaskStatus; final: boolean };

export const wholeTree = (root: AnswerComponent): Part => ({
  kind: 'data',
  data: { __ui__: root },
  metadata: { type: 'ui' },
});

export const treeChanges = (operations: PatchOperation[]): Part => ({
  kind: 'data',
  data: { __ui_patch__: operations },
  metadata: { type: 'ui_patch' },
});
