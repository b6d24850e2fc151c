/** What the work service knows: for each user projects, in them chats, in them messages and to-dos. */

export type Status =
  | 'pending_assignment'
  | 'queued'
  | 'in_progress'
  | 'awaiting_input'
  | 'pending_review'
  | 'accepted'
  | 'failed'
  | 'cancelled';

export interface Message {
  id: string;
  seq: number;
  kind: string;
  content: { text?: string } & Record<string, unknown>;
  sender: { type: 'user' | 'agent' | 'system'; id?: string; name?: string };
  created_at: string;
  context_id?: string;
  task_id?: string;
  task_title?: string;
  status?: string;
  files?: object[];
  /** By which the page recognises it; a repeated one makes no second message. */
  clientId?: string;
}

export interface Product {
  id: string;
  taskId: string;
  chatId: string;
  name: string;
  path: string;
  /** In bytes. */
  size: number;
  at: string;
  review: 'pending' | 'accepted' | 'rejected';
}

export interface Todo {
  id: string;
  planId: string;
  title: string;
  status: Status;
  /** The code of who does it; "" while nobody can. */
  member: string;
  /** Who could, where the project lacks somebody. */
  wanted?: string;
  /** The member's own conversation. */
  contextId: string;
  at: string;
  version: number;
  /** What the others' work comes to; it begins when they are done. */
  isReport?: boolean;
  question?: { inputId: string; questions: object[] };
}

export interface Chat {
  id: string;
  name: string;
  isPinned: boolean;
  at: string;
  messages: Message[];
  todos: Todo[];
  lastRead: number;
}

export interface Activity {
  id: string;
  to_status: Status;
  task_title: string;
  group_chat_id: string;
  group_chat_name: string;
  agent_display_name: string;
  deliverables: object[];
  message_id?: string;
  created_at: string;
}

export interface Project {
  id: string;
  userId: string;
  name: string;
  isDraft: boolean;
  isPinned: boolean;
  /** Codes; the first one leads the team. */
  members: string[];
  at: string;
  chats: Chat[];
  products: Product[];
  /** Latest first. */
  activities: Activity[];
}

export const LEADER = 'orvex';

let count = 0;
export const nextId = (kind: string): string => `${kind}-${(count += 1)}`;

export const projects = new Map<string, Project>();
/** Those who have seen the guide. */
export const guided = new Set<string>();

/** Grows when the world begins anew: work of the former one ends there. */
let era = 0;
export const currentEra = (): number => era;

export function clearBook(): void {
  era += 1;
  count = 0;
  projects.clear();
  guided.clear();
}

export const timeText = (minutesAgo = 0): string => new Date(Date.now() - minutesAgo * 60_000).toISOString();

export function addProject(userId: string, fields: Partial<Project> = {}): Project {
  const project: Project = {
    id: nextId('project'),
    userId,
    name: '新项目',
    isDraft: false,
    isPinned: false,
    members: [LEADER],
    at: timeText(),
    chats: [],
    products: [],
    activities: [],
    ...fields,
  };
  projects.set(project.id, project);
  return project;
}

/** The beginning of what was asked, without tags and half words. */
export function chatNameFrom(text: string): string {
  const words = [...text.replace(/\{[^}]*\}/g, '').trim()];
  const start = words.slice(0, 30).join('');
  return words.length > 30 ? start.replace(/\s\S*$/, '') : start;
}

export function addChat(project: Project, name: string, at = timeText()): Chat {
  const chat = { id: nextId('chat'), name, isPinned: false, at, messages: [], todos: [], lastRead: 0 };
  project.chats.unshift(chat);
  project.at = at;
  return chat;
}

export function addMessage(
  chat: Chat,
  message: Omit<Message, 'id' | 'seq' | 'created_at'>,
  at = timeText(),
): Message {
  const seq = (chat.messages.at(-1)?.seq ?? 0) + 1;
  const added = { ...message, id: nextId('message'), seq, created_at: at };
  chat.messages.push(added);
  chat.at = at;
  return added;
}

export const unreadIn = ({ messages, lastRead }: Chat): number =>
  messages.filter(({ seq, sender }) => seq > lastRead && sender.type !== 'user').length;

export function findChat(id: string): { project: Project; chat: Chat } | undefined {
  for (const project of projects.values()) {
    const chat = project.chats.find((one) => one.id === id);
    if (chat) return { project, chat };
  }
  return undefined;
}
