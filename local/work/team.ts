/*
 * Plays a team at work on a user's request. takeRequest() splits it into pieces and a report,
 * posts the plan's card and begins the pieces without waiting for them; work() runs a to-do's
 * conversation and delivers a file or fails. Status changes go through enter(), which records
 * them, tells the page, redraws the card and, once the other pieces are delivered, begins the
 * report. Work that spans a pause compares currentEra() before and after it, and stops quietly if
 * the era has changed.
 */
import { wording } from '../agent/writing/facts';
import { runPrompt } from '../services/chat/agent';
import { fileRun } from '../services/chat/chatData';
import { personOf } from './colleagues';
import { partCount, pieceOf, subjectOf, type Subject } from './findings';
import { openQuestions } from './openQuestions';
import { tell, tellMessage, tellTodo } from './projectLines';
import {
  addMessage,
  chatNameFrom,
  currentEra,
  LEADER,
  nextId,
  timeText,
  type Chat,
  type Message,
  type Project,
  type Status,
  type Todo,
} from './workBook';

const USUAL_STEP_MS = 1200;
/**
 * Read when each pause begins, so a new pace also holds for work already going, from its next
 * pause on.
 */
let stepMs = USUAL_STEP_MS;
export const setPace = (ms = USUAL_STEP_MS): void => {
  stepMs = ms;
};

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

interface Place {
  project: Project;
  chat: Chat;
  /** Where the page came from. */
  origin: string;
}

const senderOf = (code: string) => ({ type: 'agent' as const, id: code, name: personOf(code).display_name });

/** The plan's card shows how far each piece is. */
function refreshPlan({ project, chat }: Place, planId: string): void {
  const message = chat.messages.find(({ content }) => content.planId === planId);
  if (!message) return;
  const card = Object(message.content.card) as { taskList: { taskId: string; status: Status }[] };
  for (const row of card.taskList)
    row.status = chat.todos.find(({ id }) => id === row.taskId)?.status ?? row.status;
  tellMessage(project, chat, message, 'chat:updated');
}

/**
 * A cancelled piece counts as delivered, so stopping one does not hold the report back. A failed
 * one does, until it is retried or stopped.
 */
const DELIVERED: Status[] = ['pending_review', 'accepted', 'cancelled'];
const isDelivered = ({ status }: Todo) => DELIVERED.includes(status);

/** As soon as nobody else of the plan is at work. */
function beginReport(place: Place, planId: string): void {
  const plan = place.chat.todos.filter((todo) => todo.planId === planId);
  const report = plan.find(({ isReport }) => isReport);
  // The report must still be queued, which keeps it from starting twice when several pieces arrive
  // and ends the matter when the report itself is delivered.
  if (report?.status !== 'queued' || !plan.every((todo) => todo === report || isDelivered(todo))) return;
  // The status changes before any waiting, so the next delivery already finds the report taken.
  enter(place, report, 'in_progress');
  begin(place, report, subjectOf(report.title));
}

/**
 * Moves a to-do to a status and lets everything that depends on it follow. The to-do must be
 * changed first, since the activity, the frame, the card and the check for the report all read it.
 */
export function enter(
  place: Place,
  todo: Todo,
  status: Status,
  details: { messageId?: string; files?: object[] } = {},
) {
  const { project, chat } = place;
  todo.status = status;
  todo.at = timeText();
  project.at = todo.at;
  // Newest first, so an activity goes to the front.
  project.activities.unshift({
    id: nextId('activity'),
    to_status: status,
    task_title: todo.title,
    group_chat_id: chat.id,
    group_chat_name: chat.name,
    agent_display_name: todo.member ? personOf(todo.member).display_name : '',
    deliverables: details.files ?? [],
    message_id: details.messageId,
    created_at: todo.at,
  });
  tellTodo(project, chat, todo);
  refreshPlan(place, todo.planId);
  if (DELIVERED.includes(status)) beginReport(place, todo.planId);
}

function say(place: Place, message: Omit<Message, 'id' | 'seq' | 'created_at'>): Message {
  const added = addMessage(place.chat, message);
  tellMessage(place.project, place.chat, added);
  return added;
}

/** The member tells of it, and offers what can be done. */
function fail(place: Place, todo: Todo, { language }: Subject): void {
  const words = wording(language);
  // The message comes before the status, because the activity links to its id.
  const { id: messageId } = say(place, {
    kind: 'text',
    sender: senderOf(todo.member),
    context_id: todo.contextId,
    task_id: todo.id,
    task_title: todo.title,
    content: {
      text: words(`「${todo.title}」没有做成。`, `“${todo.title}” has failed.`),
      actions: [
        { id: 'retry', label: words('重试待办', 'Retry to-do') },
        { id: 'terminate', label: words('终止待办', 'Stop to-do') },
      ],
    },
  });
  enter(place, todo, 'failed', { messageId });
}

/** One of them was taken. */
export function withdrawActions({ project, chat }: Place, todo: Todo): void {
  for (const message of chat.messages) {
    if (message.task_id !== todo.id || !message.content.actions) continue;
    // The buttons leave the stored message as well, so they do not return when the chat is read
    // again.
    delete message.content.actions;
    tellMessage(project, chat, message, 'chat:updated');
  }
}

/** A member works in a conversation of its own, where one can watch and ask. */
export async function work(place: Place, todo: Todo, subject: Subject): Promise<void> {
  const { project, chat, origin } = place;
  const era = currentEra();
  // Asked after every wait: by then the era may have changed, the to-do may be cancelled or its
  // chat removed, and nothing more may be written.
  const isOver = () => era !== currentEra() || todo.status === 'cancelled' || !project.chats.includes(chat);
  // The place within its own plan decides which part it writes; this holds because takeRequest()
  // stores the pieces in the order of their parts.
  const position = chat.todos.filter(({ planId }) => planId === todo.planId).indexOf(todo);
  await pause(stepMs);
  if (isOver()) return;
  // The report comes here already in progress, and entering again would record the same step
  // twice.
  if (todo.status !== 'in_progress') enter(place, todo, 'in_progress');
  // Both run together, so the step lasts as long as the answer needs, but not less than stepMs.
  const [answer] = await Promise.all([runPrompt(todo.title, todo.contextId, origin), pause(stepMs)]);
  if (isOver()) return;
  if (answer.snapshot().status.state !== 'completed') return fail(place, todo, subject);

  const piece = pieceOf(todo.isReport ? 'report' : position, subject, todo.version);
  const product = {
    id: nextId('file'),
    taskId: todo.id,
    chatId: chat.id,
    name: piece.file,
    path: piece.path,
    size: piece.size(),
    at: timeText(),
    review: 'pending' as const,
  };
  // The product must be in the project before the delivery is announced, since a page that asks at
  // once looks for it there.
  project.products.unshift(product);
  const message = say(place, {
    kind: 'text',
    sender: senderOf(todo.member),
    context_id: todo.contextId,
    task_id: todo.id,
    task_title: todo.title,
    content: { text: `${piece.write()}\n\n[${piece.file}](${encodeURI(piece.path)})` },
    files: [
      {
        file_id: product.id,
        name: product.name,
        url: fileAddress(project, product.path),
        storage_path: product.path,
      },
    ],
  });
  return enter(place, todo, 'pending_review', { messageId: message.id, files: [product] });
}

export const fileAddress = ({ id }: Project, path: string): string =>
  `/trellin/estuary/${id}/${encodeURI(path)}`;

/**
 * Files the conversation before the work starts, so it can be opened from the beginning. The work
 * is not awaited, which is what lets several members go on at the same time.
 */
function begin(place: Place, todo: Todo, subject: Subject): void {
  const { userId } = place.project;
  fileRun(todo.contextId, userId, timeText(), async () => `task-${todo.contextId}`);
  void work(place, todo, subject);
}

/** Back to where it began, as after a refusal; the conversation is a new one. */
export function beginAgain(place: Place, todo: Todo): void {
  // Set before enter() and begin(), so the new run is filed under the new id and the old
  // conversation stays as it was.
  todo.contextId = nextId('work');
  enter(place, todo, 'queued');
  begin(place, todo, subjectOf(todo.title));
}

function ask(place: Place, todo: Todo, { language }: Subject): void {
  // The same inputId stands in the to-do and in the message; takeAnswer() finds both by it.
  todo.question = { inputId: nextId('input'), questions: openQuestions(language) };
  say(place, {
    kind: 'awaiting_input',
    sender: senderOf(todo.member),
    context_id: todo.contextId,
    task_id: todo.id,
    task_title: todo.title,
    content: { input: todo.question },
  });
  enter(place, todo, 'awaiting_input');
}

/** The user has answered a member's question. */
export function takeAnswer(place: Place, inputId: string): void {
  const todo = place.chat.todos.find(({ question }) => question?.inputId === inputId);
  // Object() turns missing input into an empty object, so messages of other kinds simply do not
  // match.
  const request = place.chat.messages.find(
    ({ content }) => (Object(content.input) as { inputId?: string }).inputId === inputId,
  );
  // A repeated answer ends here, because the first one has cleared the question.
  if (!todo || !request || todo.status !== 'awaiting_input') return;
  request.status = 'complete';
  tellMessage(place.project, place.chat, request, 'chat:updated');
  // Cleared before enter(), whose frame would otherwise carry the question to the page again.
  todo.question = undefined;
  enter(place, todo, 'queued');
  // The request itself is not kept with the to-do, so the subject is read back from the title,
  // which names the securities and shows the language.
  begin(place, todo, subjectOf(todo.title));
}

/** Takes a request apart, hands the pieces out and has them done side by side. */
export async function takeRequest(place: Place, text: string): Promise<void> {
  const { project, chat } = place;
  const era = currentEra();
  const subject = subjectOf(text);
  const words = wording(subject.language);
  // Waits for a step, but 800 ms at most, however slow the pace is set.
  await pause(Math.min(stepMs, 800));
  if (era !== currentEra()) return;
  const others = project.members.filter((code) => code !== LEADER);
  const planId = nextId('plan');
  const plan = (part: number | 'report', member: string): Todo => {
    const { title } = pieceOf(part, subject);
    const [id, contextId] = [nextId('todo'), nextId('work')];
    return { id, planId, title, status: 'queued', member, contextId, at: timeText(), version: 1 };
  };
  // Hands the pieces out in turn: two members get the first and third, and the second. With nobody
  // but the leader, the index is NaN, nothing is found and the leader takes them all.
  const pieces = Array.from({ length: partCount }, (_, index) =>
    plan(index, others[index % others.length] ?? LEADER),
  );
  // The report goes last, so the pieces keep positions 0, 1 and 2 within the plan.
  const todos = [...pieces, { ...plan('report', LEADER), isReport: true }];
  if (project.isDraft) chat.name = chatNameFrom(text);
  // The to-dos must be stored before the card and the statuses go out, since refreshPlan() looks
  // them up in the chat.
  chat.todos.push(...todos);
  say(place, {
    kind: 'plan_card',
    sender: senderOf(LEADER),
    content: {
      planId,
      text: words(
        '我把这件事拆成三部分分头去查，最后写成一份报告。现在开始。',
        'I have split this into three parts, which become one report. Work starts now.',
      ),
      card: {
        title: words('待办计划', 'To-do plan'),
        taskList: todos.map(({ id, title, member, status }) => ({
          taskId: id,
          title,
          note: personOf(member).display_name,
          status,
        })),
      },
    },
  });
  // They are queued already; this records it in the activities and tells the page, now that the
  // card exists.
  for (const todo of todos) enter(place, todo, 'queued');
  const [first, ...rest] = pieces;
  for (const todo of rest) begin(place, todo, subject);
  // The first piece alone can be made to ask or to fail by words in the request; the others are
  // under way by then.
  if (text.includes('先问我')) ask(place, first, subject);
  else if (text.includes('团队失败')) fail(place, first, subject);
  else begin(place, first, subject);
  if (project.isDraft) await finishDraft(place, todos, subject);
}

/** Out of a first conversation comes a project. */
async function finishDraft(place: Place, todos: Todo[], subject: Subject): Promise<void> {
  const { project } = place;
  const era = currentEra();
  // A queued report does not count, as it may be waiting for a piece that failed or asks. Such a
  // piece does not count either, so a draft becomes a project even while one waits for the user.
  const isAtWork = ({ status, isReport }: Todo) =>
    status === 'in_progress' || (status === 'queued' && !isReport);
  while (todos.some(isAtWork)) {
    await pause(100);
    if (era !== currentEra()) return;
  }
  const words = wording(subject.language);
  const [security] = subject.securities;
  project.isDraft = false;
  // Spaces become hyphens before the cut at 15 characters: "Sample Motors study" turns into
  // "Sample-Motors-s".
  project.name = words(`${security.name}研究`, `${security.nameEn} study`).replace(/\s/g, '-').slice(0, 15);
  // The team changes only now, after the pieces were handed out; to-dos keep the members they were
  // given.
  project.members = [LEADER, 'exp-equity', 'exp-macro'];
  const agents = project.members.map((code) => ({ code, display_name: personOf(code).display_name }));
  say(place, {
    kind: 'project_card',
    sender: { type: 'system' },
    content: { card: { name: project.name, agents } },
  });
  tell({ type: 'project:updated', payload: { project_id: project.id } }, project.id);
}
