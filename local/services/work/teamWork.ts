import { documentsAbout } from '../../agent/writing/documents';
import { Reply, signedIn, type Call, type Handler, type Service } from '../../service';
import { everybody, personOf } from '../../work/colleagues';
import {
  describeChat,
  describeLedger,
  describeProduct,
  describeProject,
  pendingActions,
  sortedChats,
} from '../../work/describe';
import { subjectOf } from '../../work/findings';
import { dropLines, openLine, tell, tellMessage } from '../../work/projectLines';
import { addRounds, seedProjects } from '../../work/seedProjects';
import { beginAgain, enter, setPace, takeAnswer, takeRequest, withdrawActions } from '../../work/team';
import {
  addChat,
  addMessage,
  addProject,
  chatNameFrom,
  clearBook,
  findChat,
  guided,
  LEADER,
  projects,
  type Chat,
  type Project,
} from '../../work/workBook';

type Body = Record<string, unknown>;
const bodyOf = ({ body }: Call) => Object(body) as Body;
const done = { success: true };
const refuse = (status: number, message: string) => new Reply(status, { detail: { code: status, message } });
/**
 * One Reply object each, shared by several routes, so no handler may alter it. A missing project
 * answers 404, another user's 403.
 */
const MISSING = refuse(404, '项目或任务不存在');
const FOREIGN = refuse(403, '没有权限访问该项目');
const originOf = ({ headers }: Call) => `http://${headers.host}`;

const inProject = (handler: (project: Project, call: Call) => unknown): Handler =>
  signedIn((call, { userid }) => {
    // Routes without :id, such as ledger-actions, name the project in the body. If it is missing
    // there too, the key becomes 'undefined' and the lookup ends in MISSING.
    const project = projects.get(call.params.id ?? String(bodyOf(call).project_id));
    if (!project) return MISSING;
    return project.userId === userid ? handler(project, call) : FOREIGN;
  });

const inChat = (handler: (place: { project: Project; chat: Chat }, call: Call) => unknown): Handler =>
  signedIn((call, { userid }) => {
    const place = findChat(call.params.id);
    if (!place) return MISSING;
    return place.project.userId === userid ? handler(place, call) : FOREIGN;
  });

/** A write, of which everybody hears who has the project open. */
const changing = (change: (project: Project, body: Body) => unknown) =>
  inProject((project, call) => {
    // The change comes before the telling, so whoever reloads on project:updated finds the new
    // state. A change that returns undefined is answered with done; deletion uses void for this,
    // as the boolean of delete would otherwise be sent.
    const answer = change(project, bodyOf(call));
    tell({ type: 'project:updated', payload: { project_id: project.id } }, project.id);
    return answer ?? done;
  });

const changingChat = (change: (place: { project: Project; chat: Chat }, body: Body) => unknown) =>
  inChat((place, call) => {
    change(place, bodyOf(call));
    tell({ type: 'project:updated', payload: { project_id: place.project.id } }, place.project.id);
    return done;
  });

/**
 * Pinned projects come first, and within each group the one with the latest at.
 */
const ownProjects = (userId: string) =>
  [...projects.values()]
    .filter((project) => project.userId === userId)
    .sort((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.at.localeCompare(a.at));

/** Cursors say where the next page begins, and nothing else understands them. */
function pageFrom<Row>(rows: Row[], query: URLSearchParams) {
  // 'from-20' loses its first 5 characters and gives 20; without a cursor the page starts at 0. Of
  // 45 rows at 20 a page, the cursors are from-20 and from-40, and the third page has null.
  const start = Number(query.get('cursor')?.slice('from-'.length) ?? 0);
  const end = start + (Number(query.get('limit')) || 20);
  const has_more = end < rows.length;
  return { items: rows.slice(start, end), has_more, next_cursor: has_more ? `from-${end}` : null };
}

function pageBefore<Row extends { id: string }>(rows: Row[], query: URLSearchParams) {
  const before = query.get('before');
  // before is the id of the last row already shown, so the page starts one behind it. An id that
  // isn't found gives -1 + 1 = 0, the first page again.
  const start = before ? rows.findIndex(({ id }) => id === before) + 1 : 0;
  const items = rows.slice(start, start + (Number(query.get('limit')) || 30));
  const has_more = start + items.length < rows.length;
  return { items, total: rows.length, has_more, next_before: has_more ? items.at(-1)?.id : null };
}

function navigation({ query }: Call, userId: string) {
  // Each project shows the start of its chats, so the limit is passed on without the cursor of the
  // projects. The group-chats route sorts the same way, so group_chats_next_cursor can be used
  // there.
  const chats = new URLSearchParams({ limit: query.get('group_chat_limit') ?? '10' });
  const page = pageFrom(ownProjects(userId), query);
  return {
    ...page,
    items: page.items.map((project) => {
      const first = pageFrom(sortedChats(project).map(describeChat), chats);
      return {
        ...describeProject(project),
        group_chats: first.items,
        group_chats_has_more: first.has_more,
        group_chats_next_cursor: first.next_cursor,
      };
    }),
  };
}

/** The first page holds the newest messages; each page has its oldest first. */
function messagePage({ messages }: Chat, { query }: Call) {
  const size = Number(query.get('pageSize')) || 50;
  const around = query.get('around_message_id');
  const position = messages.findIndex(({ id }) => id === around);
  // The page that holds the wanted message is counted from the newest: of 120 messages at 50 a
  // page, position 65 gives 55 / 50, rounded up to 2, which covers 20 to 69. An id that isn't
  // found falls back to pageNo.
  const pageNo =
    around && position >= 0
      ? Math.ceil((messages.length - position) / size)
      : Math.max(1, Number(query.get('pageNo')) || 1);
  const end = messages.length - (pageNo - 1) * size;
  const totalPages = Math.max(1, Math.ceil(messages.length / size));
  // For page 3 of 120 messages at 50 a page, end is 20 and the slice starts at 0, not -30. Past
  // the last page both bounds are 0 and the list is empty; slice would count negative bounds from
  // the end.
  const items = messages.slice(Math.max(0, end - size), Math.max(0, end));
  return { items, pageNo, total: messages.length, totalPages, hasMore: pageNo < totalPages };
}

function takeMessage({ project, chat }: { project: Project; chat: Chat }, call: Call) {
  const { content, kind, client_msg_id: clientId, files } = bodyOf(call);
  // A message sent again with the same client_msg_id returns the stored one, so the team isn't
  // given the work twice.
  const known = chat.messages.find((message) => message.clientId === clientId);
  if (known) return known;
  const { text = '', clarify } = Object(content) as { text?: string; clarify?: { inputId?: string } };
  const message = addMessage(chat, {
    kind: String(kind ?? 'text'),
    sender: { type: 'user', name: call.user?.name },
    content: Object(content) as Body,
    clientId: String(clientId),
    ...(Array.isArray(files) && { files }),
  });
  // The sender has read his own message. It is told before the team is set to work, so it precedes
  // what the team says in reply.
  chat.lastRead = message.seq;
  tellMessage(project, chat, message);
  const place = { project, chat, origin: originOf(call) };
  // An inputId means the message answers a question; otherwise it is a new request. That isn't
  // awaited, so the message is returned while the work goes on.
  if (clarify?.inputId) takeAnswer(place, clarify.inputId);
  else void takeRequest(place, text);
  return message;
}

function actOnTodo(project: Project, call: Call) {
  const { kind, task_id: taskId, file_id: fileId } = bodyOf(call);
  const chat = project.chats.find(({ todos }) => todos.some(({ id }) => id === taskId));
  const todo = chat?.todos.find(({ id }) => id === taskId);
  if (!chat || !todo) return MISSING;
  const place = { project, chat, origin: originOf(call) };
  const product = project.products.find(({ id }) => id === fileId);
  if (kind === 'accept_deliverable' && product) {
    product.review = 'accepted';
    const isOpen = project.products.some((one) => one.taskId === taskId && one.review === 'pending');
    if (!isOpen) enter(place, todo, 'accepted', { files: [product] });
  } else if (kind === 'reject_redo' && product) {
    product.review = 'rejected';
    todo.version += 1;
    beginAgain(place, todo);
  } else if (kind === 'retry') beginAgain(place, todo);
  else if (kind === 'terminate') enter(place, todo, 'cancelled');
  else return refuse(400, '操作无效');
  // Reached after an action that was carried out; the refusal above returns early and leaves the
  // offered actions in place.
  withdrawActions(place, todo);
  return done;
}

/** A piece of work gets the expert whom it lacked. */
function addMember(project: Project, call: Call) {
  const { task_id: taskId, agent_profile_id: code } = bodyOf(call);
  if (!project.members.includes(String(code))) project.members.push(String(code));
  for (const chat of project.chats) {
    const todo = chat.todos.find(({ id }) => id === taskId);
    if (!todo) continue;
    todo.member = String(code);
    todo.wanted = undefined;
    beginAgain({ project, chat, origin: originOf(call) }, todo);
  }
  return done;
}

function readChat({ project, chat }: { project: Project; chat: Chat }, call: Call) {
  const message = chat.messages.find(({ id }) => id === bodyOf(call).last_read_message_id);
  if (!message) return MISSING;
  // Reading an older message doesn't take the mark back: with lastRead 12 and a message of seq 9
  // it stays 12.
  chat.lastRead = Math.max(chat.lastRead, message.seq);
  tell({ type: 'work:unread_changed', payload: { group_chat_id: chat.id } }, project.id);
  return done;
}

function references({ chat }: { chat: Chat }, { query }: Call) {
  const texts = chat.messages
    .filter(({ sender }) => sender.type === 'agent')
    .map(({ content }) => content.text ?? '');
  // Just the first 4000 characters of the agents' joined messages decide which securities the
  // references are about.
  const { securities, language } = subjectOf(texts.join(' ').slice(0, 4000));
  const all = securities.flatMap((security) =>
    documentsAbout(security, language).map(({ id, type, title, date }) => ({
      evidence_id: id,
      type: type === 'N' ? '新闻' : '研报',
      text: title,
      publishdate: date,
    })),
  );
  const [size, pageNo] = [Number(query.get('pageSize')) || 20, Number(query.get('pageNo')) || 1];
  const items = texts.length ? all.slice((pageNo - 1) * size, pageNo * size) : [];
  return {
    items,
    total: texts.length ? all.length : 0,
    totalPages: Math.max(1, Math.ceil(all.length / size)),
  };
}

function control({ body }: Call) {
  const {
    stepMs,
    chatId,
    messages,
    projects: count,
    frame,
    dropSockets,
  } = Object(body) as {
    stepMs?: number;
    chatId?: string;
    messages?: number;
    projects?: number;
    frame?: object;
    dropSockets?: boolean;
  };
  if (stepMs !== undefined) setPace(stepMs);
  if (messages) {
    const place = findChat(chatId ?? '');
    if (!place) return refuse(404, 'GET /local/work lists the chats.');
    addRounds(place.chat, messages);
    tellMessage(place.project, place.chat, place.chat.messages.at(-1)!);
  }
  // New projects go to the user who entered guided first, since a Set keeps its order of
  // insertion. A count of 3 adds 项目1 to 项目3.
  const [userId] = [...guided];
  for (let index = 1; index <= (count ?? 0); index += 1) addProject(userId, { name: `项目${index}` });
  if (frame) tell(frame);
  // Last, so that a frame sent in the same call goes out before the lines are dropped.
  if (dropSockets) dropLines();
  return new Reply(204);
}

const overview = () =>
  [...projects.values()].map(({ id, name, userId, chats }) => ({
    id,
    name,
    userId,
    chats: chats.map((chat) => ({ id: chat.id, name: chat.name, messages: chat.messages.length })),
  }));

const pin = (isPinned: boolean) =>
  changing((project) => {
    project.isPinned = isPinned;
  });
const pinChat = (isPinned: boolean) =>
  changingChat(({ chat }) => {
    chat.isPinned = isPinned;
  });

seedProjects();

/** Projects in which a team of experts works on what the user asks for. */
export const service: Service = {
  routes: {
    'GET /api/v1/auth/me': signedIn((_, { userid }) => ({ user_id: userid })),
    'GET /api/v1/user/tutorial': signedIn((_, { userid }) => ({ completed: guided.has(userid) })),
    'POST /api/v1/user/tutorial': signedIn((_, { userid }) => {
      guided.add(userid);
      return done;
    }),
    'GET /api/v1/work/unread': signedIn((_, { userid }) => ({
      unread_count: ownProjects(userid).reduce((sum, one) => sum + describeProject(one).unread_count, 0),
    })),
    'GET /api/v1/work/navigation': signedIn((call, { userid }) => navigation(call, userid)),
    'GET /api/v1/work/navigation/projects/:id/group-chats': inProject((project, { query }) =>
      pageFrom(sortedChats(project).map(describeChat), query),
    ),
    'GET /api/v1/search': signedIn(({ query }, { userid }) =>
      ownProjects(userid)
        .filter(({ name }) => name.toLowerCase().includes((query.get('q') ?? '').toLowerCase()))
        .map(describeProject),
    ),

    'GET /api/v1/projects': signedIn((_, { userid }) => ownProjects(userid).map(describeProject)),
    'POST /api/v1/projects': signedIn((call, { userid }) => {
      const { name, agents } = bodyOf(call);
      if (!name || !Array.isArray(agents) || !agents.length) return refuse(400, '请至少选择一名专家');
      return describeProject(addProject(userid, { name: String(name), members: agents.map(String) }));
    }),
    'POST /api/v1/projects/draft': signedIn((_, { userid }) => {
      const project = addProject(userid, { isDraft: true });
      return { project: { ...describeProject(project), group_chat_id: addChat(project, '第一项任务').id } };
    }),
    'GET /api/v1/projects/agents': signedIn(({ query }, { userid }) => {
      // Without project_id the whole staff is listed, with one just the members. The id stands in
      // the query, where inProject doesn't look, so the owner is checked here.
      const id = query.get('project_id');
      if (!id) return everybody;
      const project = projects.get(id);
      if (!project) return MISSING;
      return project.userId === userid ? project.members.map(personOf) : FOREIGN;
    }),
    'GET /api/v1/projects/:id': inProject(describeProject),
    'POST /api/v1/projects/:id/rename': changing((project, { name }) => {
      project.name = String(name);
    }),
    'POST /api/v1/projects/:id/delete': changing((project) => void projects.delete(project.id)),
    'POST /api/v1/projects/:id/settings': changing((project, { agents }) => {
      // The leader is put in front and can't be removed here; the Set drops repeats, so sending
      // LEADER and the same agent twice leaves one of each. Something other than a list changes
      // nothing.
      if (Array.isArray(agents)) project.members = [...new Set([LEADER, ...agents.map(String)])];
    }),
    'POST /api/v1/projects/:id/members': inProject(addMember),
    'POST /api/v1/projects/:id/pin': pin(true),
    'POST /api/v1/projects/:id/unpin': pin(false),
    'GET /api/v1/projects/:id/ledger': inProject((project, { query }) =>
      describeLedger(project, query.get('group_chat_id')),
    ),
    'GET /api/v1/projects/:id/activities': inProject(({ activities }, { query }) =>
      pageBefore(activities, query),
    ),
    'GET /api/v1/projects/:id/files': inProject((project, { query }) => {
      // A filter that is missing or empty lets each product through; given both, a product must
      // meet both.
      const [chatId, review] = [query.get('group_chat_id'), query.get('review_status')];
      const rows = project.products.filter(
        (one) => (!chatId || one.chatId === chatId) && (!review || one.review === review),
      );
      return pageBefore(
        rows.map((one) => describeProduct(project, one)),
        query,
      );
    }),
    'GET /api/v1/projects/:id/pending-actions': inProject((project, { query }) => ({
      items: pendingActions(project, query.get('group_chat_id')),
    })),
    'POST /api/v1/ledger-actions': inProject(actOnTodo),

    'POST /api/v1/group-chats': changing((project, { name }) => describeChat(addChat(project, String(name)))),
    'POST /api/v1/group-chats/summary': changing((project, { group_chat_id: id, conversation }) => {
      const chat = project.chats.find((one) => one.id === id);
      if (chat) chat.name = chatNameFrom(String(conversation));
    }),
    'GET /api/v1/group-chats/:id/messages': inChat(({ chat }, call) => messagePage(chat, call)),
    'POST /api/v1/group-chats/:id/messages': inChat(takeMessage),
    'GET /api/v1/group-chats/:id/read-state': inChat(({ chat }) => ({
      group_chat_id: chat.id,
      last_read_seq: chat.lastRead,
      latest_seq: chat.messages.at(-1)?.seq ?? 0,
    })),
    'POST /api/v1/group-chats/:id/read': inChat(readChat),
    'GET /api/v1/group-chats/:id/answer-link-refs': inChat(references),
    'POST /api/v1/group-chats/:id/rename': changingChat(({ chat }, { name }) => {
      chat.name = String(name);
    }),
    'POST /api/v1/group-chats/:id/delete': changingChat(({ project, chat }) => {
      project.chats = project.chats.filter((one) => one !== chat);
    }),
    'POST /api/v1/group-chats/:id/pin': pinChat(true),
    'POST /api/v1/group-chats/:id/unpin': pinChat(false),

    'POST /local/work': control,
    'GET /local/work': overview,
  },
  sockets: { '/cowork/api/v1/ws/:projectId': openLine },
  // Clearing comes before seeding, or the seeded projects would be wiped again.
  reset() {
    setPace();
    clearBook();
    seedProjects();
  },
};
