/** The records of the work service as it sends them; any member may be missing. */

export interface UnreadFields {
  unread_count?: number;
  /** Counts only without a number. */
  has_unread?: boolean;
}

interface Manageable {
  is_pinned?: boolean;
  /** False forbids it. */
  capabilities?: { rename?: boolean; delete?: boolean };
}

/** An expert of a project, or one who could become a member. Its ids stand in different places. */
export interface ProjectMember {
  id?: string;
  code?: string;
  agent_id?: string;
  agent_profile_id?: string;
  capabilities?: { agent_id?: string };
  name?: string;
  display_name?: string;
  icon?: string;
  icon_url?: string;
  avatar?: string;
  description?: string;
  desc?: string;
  intro?: string;
  /** Can't be removed. */
  orchestrator?: boolean;
  is_system?: boolean;
  enabled?: boolean;
}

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

/** A piece of work that an expert does; users know it as a to-do. */
export interface WorkTask {
  id?: string;
  status?: WorkTaskStatus;
  task_title?: string;
  taskTitle?: string;
  agent_profile_id?: string;
  assignee_type?: string;
  plan_id?: string;
  group_chat_id?: string;
  groupChatId?: string;
  updated_at?: string;
  sender?: { name?: string };
}

/** The conversation about one request; users know it as a task. */
export interface GroupChat extends UnreadFields, Manageable {
  id?: string;
  group_chat_id?: string;
  name?: string;
  status?: string;
  updated_at?: string;
  members?: (string | ProjectMember)[];
  tasks?: WorkTask[];
}

export interface WorkProject extends UnreadFields, Manageable {
  id?: string;
  name?: string;
  /** "creating" and "deleted" ones aren't listed. */
  status?: string;
  unread_group_chat_count?: number;
  /** The first ones, in navigation replies. */
  group_chats?: GroupChat[];
  group_chats_has_more?: boolean;
  group_chats_next_cursor?: string | null;
  /** The first chat, of a draft. */
  group_chat_id?: string;
  agents?: ProjectMember[];
  task_total_count?: number;
  task_completed_count?: number;
  task_failed_count?: number;
  task_review_count?: number;
  last_activity_at?: string;
  updated_at?: string;
}

export interface ProjectLedger {
  project_id?: string;
  /** Of a ledger that was asked for one chat. */
  group_chat_id?: string;
  task_total?: number;
  status_counts?: Partial<Record<WorkTaskStatus, number>>;
  group_chats?: GroupChat[];
  tasks?: WorkTask[];
}

export interface PendingAction {
  kind?: string;
  task_id?: string;
  task_title?: string;
  plan_id?: string;
  agent_profile_id?: string;
  group_chat_id?: string;
  groupChatId?: string;
  group_chat_name?: string;
  /** Shown as it stands. */
  blocked_reason?: string;
  available_actions?: string[];
  pending_file_ids?: string[];
  needs_member_add?: boolean;
}

export interface LedgerAction {
  kind: 'accept_deliverable' | 'reject_redo' | 'retry' | 'terminate';
  project_id: string;
  task_id: string;
  file_id?: string;
  payload: object;
}

export interface ProjectActivity {
  id?: string;
  to_status?: WorkTaskStatus;
  task_title?: string;
  group_chat_id?: string;
  group_chat_name?: string;
  agent_display_name?: string;
  deliverables?: unknown[];
  /** The message that tells of it. */
  message_id?: string;
  created_at?: string;
}

export interface Deliverable {
  id?: string;
  file_id?: string;
  name?: string;
  url?: string;
  storage_path?: string;
  size_bytes?: number;
  size?: number;
  updated_at?: string;
  created_at?: string;
}

/** Goes on behind `next_before`. */
export interface TimedPage<Item> {
  items?: Item[];
  total?: number;
  next_before?: string | null;
  has_more?: boolean;
}

export interface NavigationPage<Item> {
  items?: Item[];
  has_more?: boolean;
  next_cursor?: string | null;
  /** Made by us: this service has no navigation. */
  fallback?: boolean;
}

export interface MessageFile {
  id?: string;
  file_id?: string;
  name?: string;
  url?: string;
  type?: string;
  storage_path?: string;
  storagePath?: string;
}

/** What a message carries besides its words; it stands in `content`, in `contentJson` or in both. */
export interface MessageExtras {
  text?: string;
  card?: unknown;
  files?: MessageFile[];
  actions?: { id?: string; label?: string }[];
  clarify?: unknown;
  input?: unknown;
  needs_input?: unknown;
  questions?: unknown;
  contentJson?: MessageExtras;
}

export interface GroupChatMessage {
  id: string;
  kind?: string;
  content?: string | MessageExtras;
  contentJson?: MessageExtras;
  sender?: {
    /** "user", "system"; anybody else is an expert. */
    type?: string;
    name?: string;
    id?: string;
    agentId?: string;
    agent_id?: string;
    contextId?: string;
  };
  /** The expert's own conversation behind it. */
  context_id?: string;
  task_id?: string;
  task_title?: string;
  taskTitle?: string;
  /** "complete": what it asked for was answered. */
  status?: string;
  created_at?: string;
  files?: MessageFile[];
}

export interface MessagePage {
  /** Oldest first. */
  items?: GroupChatMessage[];
  pageNo?: number;
  total?: number;
  totalPages?: number;
  has_more?: boolean;
  hasMore?: boolean;
}

export interface AnswerReference {
  evidence_id?: string;
  listIndex?: number;
  type?: string;
  text?: string;
  publishdate?: string;
  table?: { title?: string };
}

export interface ChatReadState {
  group_chat_id?: string;
  last_read_seq?: number;
  latest_seq?: number;
}

/** A frame of a project's socket. */
export interface WorkSocketEvent {
  type?: string;
  code?: string;
  payload?: Record<string, unknown>;
}
