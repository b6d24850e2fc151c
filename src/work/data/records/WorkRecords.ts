import { isRecord, numberOf } from '~/app/base/records/read';
import {
  flag,
  foreign,
  listOfAll,
  type ReadBy,
  type Reader,
  type ReadMembers,
  recordReader,
  text,
} from './recordReader';

/** The records of the work service under its own names; any member may be missing. */

const unreadFields = {
  unread_count: numberOf,
  /** Counts only without a number. */
  has_unread: flag,
};
export type UnreadFields = ReadMembers<typeof unreadFields>;

const manageable = {
  is_pinned: flag,
  /** False forbids it. */
  capabilities: recordReader({ rename: flag, delete: flag }),
};

export const readMember = recordReader({
  id: text,
  code: text,
  agent_id: text,
  agent_profile_id: text,
  capabilities: recordReader({ agent_id: text }),
  name: text,
  display_name: text,
  icon: text,
  icon_url: text,
  avatar: text,
  description: text,
  desc: text,
  intro: text,
  /** Can't be removed. */
  orchestrator: flag,
  is_system: flag,
  enabled: flag,
});
/** An expert of a project, or one who could become a member. Its ids stand in different places. */
export type ProjectMember = ReadBy<typeof readMember>;

type WorkTaskStatus =
  | 'pending_assignment'
  | 'queued'
  | 'running'
  | 'in_progress'
  | 'awaiting_input'
  | 'pending_review'
  | 'completed'
  | 'accepted'
  | 'failed'
  | 'cancelled';

export const readTask = recordReader({
  id: text,
  status: text<WorkTaskStatus>,
  task_title: text,
  taskTitle: text,
  agent_profile_id: text,
  assignee_type: text,
  plan_id: text,
  group_chat_id: text,
  groupChatId: text,
  updated_at: text,
  sender: recordReader({ name: text }),
});
/** A piece of work that an expert does; users know it as a to-do. */
export type WorkTask = ReadBy<typeof readTask>;

export const readGroupChat = recordReader({
  ...unreadFields,
  ...manageable,
  id: text,
  group_chat_id: text,
  name: text,
  status: text,
  updated_at: text,
  members: listOfAll((member) => readMember(member) ?? text(member)),
  tasks: listOfAll(readTask),
});
/** The conversation about one request; users know it as a task. */
export type GroupChat = ReadBy<typeof readGroupChat>;

export const readProject = recordReader({
  ...unreadFields,
  ...manageable,
  id: text,
  name: text,
  /** "creating" and "deleted" ones aren't listed. */
  status: text,
  unread_group_chat_count: numberOf,
  /** The first ones, in navigation replies. */
  group_chats: listOfAll(readGroupChat),
  group_chats_has_more: flag,
  group_chats_next_cursor: text,
  /** The first chat, of a draft. */
  group_chat_id: text,
  agents: listOfAll(readMember),
  task_total_count: numberOf,
  task_completed_count: numberOf,
  task_failed_count: numberOf,
  task_review_count: numberOf,
  last_activity_at: text,
  updated_at: text,
});
export type WorkProject = ReadBy<typeof readProject>;

export const readLedger = recordReader({
  project_id: text,
  /** Of a ledger that was asked for one chat. */
  group_chat_id: text,
  task_total: numberOf,
  status_counts: recordReader({
    completed: numberOf,
    accepted: numberOf,
    failed: numberOf,
    pending_review: numberOf,
    awaiting_input: numberOf,
  }),
  group_chats: listOfAll(readGroupChat),
  tasks: listOfAll(readTask),
});
export type ProjectLedger = ReadBy<typeof readLedger>;

export const readPendingAction = recordReader({
  kind: text,
  task_id: text,
  task_title: text,
  plan_id: text,
  agent_profile_id: text,
  group_chat_id: text,
  groupChatId: text,
  group_chat_name: text,
  /** Shown as it stands. */
  blocked_reason: text,
  available_actions: listOfAll(text),
  pending_file_ids: listOfAll(text),
  needs_member_add: flag,
});
export type PendingAction = ReadBy<typeof readPendingAction>;

export interface LedgerAction {
  kind: 'accept_deliverable' | 'reject_redo' | 'retry' | 'terminate';
  project_id: string;
  task_id: string;
  file_id?: string;
  payload: object;
}

export const readActivity = recordReader({
  id: text,
  to_status: text<WorkTaskStatus>,
  task_title: text,
  group_chat_id: text,
  group_chat_name: text,
  agent_display_name: text,
  deliverables: listOfAll(foreign),
  /** The message that tells of it. */
  message_id: text,
  created_at: text,
});
export type ProjectActivity = ReadBy<typeof readActivity>;

export const readDeliverable = recordReader({
  id: text,
  file_id: text,
  name: text,
  url: text,
  storage_path: text,
  size_bytes: numberOf,
  size: numberOf,
  updated_at: text,
  created_at: text,
});
export type Deliverable = ReadBy<typeof readDeliverable>;

/** Goes on behind `next_before`. */
export interface TimedPage<Item> {
  items?: Item[];
  total?: number;
  next_before?: string;
  has_more?: boolean;
}

export const timedPageOf = <Item>(read: Reader<Item>): Reader<TimedPage<Item>> =>
  recordReader({ items: listOfAll(read), total: numberOf, next_before: text, has_more: flag });

export interface NavigationPage<Item> {
  items?: Item[];
  has_more?: boolean;
  next_cursor?: string | null;
  /** Made by us: this service has no navigation. */
  fallback?: boolean;
}

export const navigationPageOf = <Item>(read: Reader<Item>): Reader<NavigationPage<Item>> =>
  recordReader({ items: listOfAll(read), has_more: flag, next_cursor: text });

const readMessageFile = recordReader({
  id: text,
  file_id: text,
  name: text,
  url: text,
  type: text,
  storage_path: text,
  storagePath: text,
});
export type MessageFile = ReadBy<typeof readMessageFile>;

const extras = {
  text,
  card: foreign,
  files: listOfAll(readMessageFile),
  actions: listOfAll(recordReader({ id: text, label: text })),
  clarify: foreign,
  input: foreign,
  needs_input: foreign,
  questions: foreign,
};
/** What a message carries besides its words; it stands in `content`, in `contentJson` or in both. */
export interface MessageExtras extends ReadMembers<typeof extras> {
  contentJson?: MessageExtras;
}
const readExtras: Reader<MessageExtras> = recordReader({
  ...extras,
  contentJson: (value): MessageExtras | undefined => readContentJson(value),
});
/** A bare list is one of questions. */
const readContentJson: Reader<MessageExtras> = (value) =>
  readExtras(Array.isArray(value) ? { questions: value as unknown[] } : value);

const readAnyMessage = recordReader({
  id: text,
  kind: text,
  content: (value) => readExtras(value) ?? text(value),
  contentJson: readContentJson,
  sender: recordReader({
    /** "user", "system"; anybody else is an expert. */
    type: text,
    name: text,
    id: text,
    agentId: text,
    agent_id: text,
    contextId: text,
  }),
  /** The expert's own conversation behind it. */
  context_id: text,
  task_id: text,
  task_title: text,
  taskTitle: text,
  /** "complete": what it asked for was answered. */
  status: text,
  created_at: text,
  files: listOfAll(readMessageFile),
});
export interface GroupChatMessage extends ReadBy<typeof readAnyMessage> {
  id: string;
}
export const readMessage = readAnyMessage as Reader<GroupChatMessage>;

export const readMessagePage = recordReader({
  /** Oldest first. */
  items: listOfAll(readMessage),
  pageNo: numberOf,
  total: numberOf,
  totalPages: numberOf,
  has_more: flag,
  hasMore: flag,
});
export type MessagePage = ReadBy<typeof readMessagePage>;

export const readReferencePage = recordReader({
  items: listOfAll(
    recordReader({
      evidence_id: text,
      listIndex: numberOf,
      type: text,
      text,
      publishdate: text,
      table: recordReader({ title: text }),
    }),
  ),
  total: numberOf,
  totalPages: numberOf,
});
/** What the answers of a chat refer to. */
export type ReferencePage = ReadBy<typeof readReferencePage>;

export const readChatState = recordReader({
  group_chat_id: text,
  last_read_seq: numberOf,
  latest_seq: numberOf,
});
export type ChatReadState = ReadBy<typeof readChatState>;

export const readSocketEvent = recordReader({
  type: text,
  code: text,
  /** A message, a to-do, or what holds one of them. */
  payload: (payload) => (isRecord(payload) ? payload : undefined),
});
/** A frame of a project's socket. */
export type WorkSocketEvent = ReadBy<typeof readSocketEvent>;
