/*
 * Turns the work book's projects, chats, to-dos and products into the records that the page
 * receives. The functions build on one another: a ledger holds described chats, which hold
 * described to-dos, and a pending action is a described to-do with more fields. Nothing is stored
 * or changed here, so each call shows the state of that moment.
 */
import { personOf } from './colleagues';
import { fileAddress } from './team';
import { unreadIn, type Chat, type Product, type Project, type Todo } from './workBook';

/** How the service writes its records. */

const unread = (count: number) => ({ unread_count: count, has_unread: count > 0 });
const rights = { capabilities: { rename: true, delete: true } };

/**
 * An empty member leaves out the sender, and a to-do without an open question has no input field
 * at all.
 */
export const describeTodo = (chat: Chat, todo: Todo) => ({
  id: todo.id,
  status: todo.status,
  task_title: todo.title,
  agent_profile_id: todo.member,
  assignee_type: 'agent',
  plan_id: todo.planId,
  group_chat_id: chat.id,
  updated_at: todo.at,
  ...(todo.member && { sender: { name: personOf(todo.member).display_name } }),
  ...(todo.question && { input: todo.question }),
});

export const describeChat = (chat: Chat) => ({
  id: chat.id,
  group_chat_id: chat.id,
  name: chat.name,
  status: 'active',
  is_pinned: chat.isPinned,
  ...rights,
  ...unread(unreadIn(chat)),
  updated_at: chat.at,
});

/**
 * Sorts a copy, so the project keeps its own order. Pinned chats come first, then the latest; the
 * times are compared as text, which needs a format whose text order is the order of time.
 */
export const sortedChats = ({ chats }: Project): Chat[] =>
  [...chats].sort((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.at.localeCompare(a.at));

export function describeProject(project: Project) {
  const todos = project.chats.flatMap((chat) => chat.todos);
  const count = (...statuses: string[]) => todos.filter(({ status }) => statuses.includes(status)).length;
  // Unread counts of 2, 0 and 3 give an unread_count of 5 and an unread_group_chat_count of 2.
  const counts = project.chats.map(unreadIn);
  return {
    id: project.id,
    name: project.name,
    status: project.isDraft ? 'creating' : 'active',
    is_pinned: project.isPinned,
    ...rights,
    ...unread(counts.reduce((sum, one) => sum + one, 0)),
    unread_group_chat_count: counts.filter(Boolean).length,
    agents: project.members.map(personOf),
    task_total_count: todos.length,
    task_completed_count: count('accepted'),
    task_failed_count: count('failed'),
    task_review_count: count('pending_review', 'awaiting_input'),
    last_activity_at: project.at,
    updated_at: project.at,
  };
}

/**
 * Without a chatId it covers the whole project; an id that the project lacks gives zero totals and
 * an empty list. To-dos without a member add nobody to a chat's members.
 */
export function describeLedger(project: Project, chatId: string | null) {
  const chats = sortedChats(project).filter(({ id }) => !chatId || id === chatId);
  const todos = chats.flatMap((chat) => chat.todos);
  const counts: Record<string, number> = {};
  // Only statuses that occur get a key, so a reader must take a missing one as zero.
  for (const { status } of todos) counts[status] = (counts[status] ?? 0) + 1;
  return {
    project_id: project.id,
    ...(chatId && { group_chat_id: chatId }),
    task_total: todos.length,
    status_counts: counts,
    group_chats: chats.map((chat) => ({
      ...describeChat(chat),
      members: [...new Set(chat.todos.flatMap(({ member }) => member || []))],
      tasks: chat.todos.map((todo) => describeTodo(chat, todo)),
    })),
  };
}

export const describeProduct = (project: Project, { id, name, path, size, at, review }: Product) => ({
  id,
  file_id: id,
  name,
  url: fileAddress(project, path),
  storage_path: path,
  size_bytes: size,
  updated_at: at,
  review_status: review,
  category: 'deliverable',
});

/**
 * A status that is not listed here waits for nobody, and pendingActions leaves its to-dos out.
 */
const OPEN: Partial<Record<Todo['status'], string[]>> = {
  awaiting_input: ['submit_input'],
  pending_review: ['accept_deliverable', 'reject_redo'],
  failed: ['retry', 'terminate'],
  pending_assignment: ['terminate'],
};

/** What waits for the user. */
export const pendingActions = (project: Project, chatId: string | null) =>
  project.chats
    .filter(({ id }) => !chatId || id === chatId)
    .flatMap((chat) =>
      chat.todos.flatMap((todo) => {
        const actions = OPEN[todo.status];
        if (!actions) return [];
        return {
          ...describeTodo(chat, todo),
          kind: todo.status,
          task_id: todo.id,
          group_chat_name: chat.name,
          available_actions: actions,
          pending_file_ids: project.products
            .filter(({ taskId, review }) => taskId === todo.id && review === 'pending')
            .map(({ id }) => id),
          ...(todo.wanted && {
            needs_member_add: true,
            agent_profile_id: todo.wanted,
            blocked_reason: `需要「${personOf(todo.wanted).display_name}」加入项目后继续`,
          }),
        };
      }),
    );
