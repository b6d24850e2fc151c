/*
 * Fills the work book with three projects for the first user, so that the page has failed,
 * blocked, accepted and waiting to-dos to show. Each project gets a chat, then rounds of messages,
 * then to-dos. That order matters, because the to-dos' activities point back at messages already
 * in the chat.
 */
import { answerAhead } from '../services/chat/agent';
import { fileRun } from '../services/chat/chatData';
import { users } from '../world';
import { personOf } from './colleagues';
import { pieceOf, subjectOf } from './findings';
import {
  addChat,
  addMessage,
  addProject,
  guided,
  LEADER,
  nextId,
  timeText,
  type Chat,
  type Project,
  type Status,
  type Todo,
} from './workBook';

const [linYue] = users;

/**
 * Puts a to-do straight into its status, with the product, activity and conversation that it would
 * have by then. It tells no open page and starts no work.
 */
function addTodo(
  project: Project,
  chat: Chat,
  topic: string,
  position: number,
  status: Status,
  member: string,
) {
  const subject = subjectOf(topic);
  const piece = pieceOf(position, subject);
  // Counts minutes back from now: position 0 lies 120 minutes ago, position 1 lies 180.
  const at = timeText(60 * (position + 2));
  const todo: Todo = {
    id: nextId('todo'),
    planId: nextId('plan'),
    title: piece.title,
    status,
    member,
    contextId: nextId('work'),
    at,
    version: 1,
  };
  chat.todos.push(todo);
  // Only these two statuses come after a delivery; with the others the list stays empty and no
  // product appears.
  const hasFile = status === 'pending_review' || status === 'accepted';
  const files = hasFile
    ? [
        {
          id: nextId('file'),
          taskId: todo.id,
          chatId: chat.id,
          name: piece.file,
          path: piece.path,
          size: piece.size(),
          at,
          review: status === 'accepted' ? ('accepted' as const) : ('pending' as const),
        },
      ]
    : [];
  project.products.push(...files);
  // Position 0 links to the chat's last message, position 1 to the one before; with too few
  // messages the link is undefined.
  project.activities.push({
    id: nextId('activity'),
    to_status: status,
    task_title: todo.title,
    group_chat_id: chat.id,
    group_chat_name: chat.name,
    agent_display_name: member && personOf(member).display_name,
    deliverables: files,
    message_id: chat.messages.at(-1 - position)?.id,
    created_at: at,
  });
  // Without a member nobody has worked, so no conversation is filed.
  if (member)
    fileRun(todo.contextId, project.userId, at, (origin) => answerAhead(todo.title, todo.contextId, origin));
  return todo;
}

const TOPICS = ['贵州茅台', '五粮液', '泸州老窖', '山西汾酒', '海天味业'];
const REQUESTS = ['最近走势怎么样？', '估值和同业比贵不贵？', '今天的成交有没有异常？'];

/** Rounds of three: a request, what a member has found, and the leader's line. */
export function addRounds(chat: Chat, count: number, until = 0): void {
  const members = ['exp-equity', 'exp-macro', 'exp-quant'];
  for (let index = 0; index < count; index += 1) {
    const round = Math.floor(index / 3);
    // Five topics and three requests turn at different speeds, so a pair comes back only after
    // fifteen rounds.
    const topic = `${TOPICS[round % TOPICS.length]}${REQUESTS[round % REQUESTS.length]}`;
    const subject = subjectOf(topic);
    // Messages lie 17 minutes apart, oldest first: with count 6 and until 2900 they run from 3002
    // down to 2917 minutes ago.
    const at = timeText(until + (count - index) * 17);
    if (index % 3 === 0) {
      addMessage(
        chat,
        { kind: 'text', sender: { type: 'user', name: linYue.name }, content: { text: topic } },
        at,
      );
      continue;
    }
    const code = index % 3 === 1 ? members[round % members.length] : LEADER;
    // The round serves as the part's position and may exceed the number of parts, since pieceOf()
    // wraps it.
    const text = pieceOf(index % 3 === 1 ? round : 'report', subject).write();
    const sender = { type: 'agent' as const, id: code, name: personOf(code).display_name };
    addMessage(chat, { kind: 'text', sender, content: { text } }, at);
  }
}

/**
 * Marks only what is there now, so it has to follow the last message added.
 */
const readAll = (chat: Chat) => {
  chat.lastRead = chat.messages.at(-1)?.seq ?? 0;
};

export function seedProjects(): void {
  guided.add(linYue.userid);
  // The leader goes in first; the choice of members by index further down counts on that.
  const add = (name: string, hoursAgo: number, members: string[]) =>
    addProject(linYue.userid, { name, at: timeText(hoursAgo * 60), members: [LEADER, ...members] });

  const bonds = add('债券风险排查', 50, ['exp-bond']);
  const scan = addChat(bonds, '持仓发行人扫描', timeText(3000));
  addRounds(scan, 6, 2900);
  addTodo(bonds, scan, '万科A', 0, 'failed', 'exp-bond');
  // No member yet: the to-do names the agent it lacks instead, and describe.ts turns that into a
  // request to add one.
  const lacking = addTodo(bonds, scan, '万科A', 1, 'pending_assignment', '');
  lacking.wanted = 'exp-risk';
  readAll(scan);

  const reports = add('三季报速览', 26, ['exp-equity', 'exp-quant']);
  const quick = addChat(reports, '三季报要点', timeText(1560));
  addRounds(quick, 6, 1500);
  ['贵州茅台', '五粮液', '宁德时代'].forEach((topic, index) =>
    addTodo(reports, quick, topic, index, 'accepted', 'exp-equity'),
  );

  const spirits = add('白酒龙头研究', 1, ['exp-equity', 'exp-macro', 'exp-quant']);
  const leaders = addChat(spirits, '白酒龙头横向对比', timeText(60));
  addRounds(leaders, 120, 30);
  // Goes round the three members after the leader: indexes 0 to 4 take members 1, 2, 3, 1 and 2.
  TOPICS.forEach((topic, index) =>
    addTodo(spirits, leaders, topic, index, 'pending_review', spirits.members[1 + (index % 3)]),
  );
  readAll(leaders);
}
