/*
 * Keeps conversations in memory by their contextId, and serves their names, their tasks and the
 * paged history. Naming a conversation and recording its tasks both go through conversationOf,
 * which creates the record at the first mention, so either call may come first.
 */
import { signedIn, type Call, type Service } from '../service';

interface TaskEntry {
  taskId: string;
  contextId: string;
  createDate: string;
  question: string;
}

interface Conversation {
  id: number;
  contextId: string;
  userId: string;
  title: string;
  businessCode: string;
  type: string;
  favoriteFlag: boolean;
  createDate: string;
  /**
   * Sorts the history. Recording tasks moves it forward; a new name or favourite flag doesn't.
   */
  updateTimeMills: number;
  tasks: TaskEntry[];
}

const conversations = new Map<string, Conversation>();
let lastId = 0;

/** Local time, as the service writes it. */
function dateText(time = new Date()): string {
  // toISOString writes UTC, so the time is shifted first. At UTC+8 the offset is -480 minutes, and
  // subtracting it adds eight hours. The slice then drops the milliseconds and the "Z".
  const local = new Date(time.getTime() - time.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace('T', ' ');
}

const done = (data: unknown = null) => ({ code: 200, message: 'success', data });
const refuse = (message: string) => ({ code: 400, message, data: null });
const fieldsOf = (call: Call) => Object(call.body) as Record<string, unknown>;
/**
 * Anything but a text or a number becomes empty, so an object sent as contextId counts as missing.
 */
const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

function conversationOf(contextId: string, userId: string): Conversation {
  const known = conversations.get(contextId);
  if (known) return known;
  const conversation: Conversation = {
    id: ++lastId,
    contextId,
    userId,
    title: '',
    businessCode: '438',
    type: '0',
    favoriteFlag: false,
    createDate: dateText(),
    updateTimeMills: Date.now(),
    tasks: [],
  };
  conversations.set(contextId, conversation);
  return conversation;
}

/** Latest first; a conversation that was never given a name is in no list. */
function listed(userId: string, { query }: Call): Conversation[] {
  const business = query.get('businessCode');
  return [...conversations.values()]
    .filter((one) => one.userId === userId && one.title && (!business || one.businessCode === business))
    .sort((a, b) => b.updateTimeMills - a.updateTimeMills);
}

/**
 * Rows carry the number of tasks in place of the tasks themselves.
 */
const rowOf = ({ tasks, ...row }: Conversation) => ({ ...row, taskCount: tasks.length });

export const service: Service = {
  routes: {
    'POST /api/a2a-data/context': signedIn((call, { userid }) => {
      const { contextId, title, businessCode, type, favoriteFlag } = fieldsOf(call);
      if (!textOf(contextId)) return refuse('contextId is missing');
      const conversation = conversationOf(textOf(contextId), userid);
      // All four fields are replaced at once, so a request must repeat what it wants to keep:
      // without favoriteFlag, for example, the conversation stops being a favourite.
      Object.assign(conversation, {
        title: textOf(title),
        businessCode: textOf(businessCode) || '438',
        type: textOf(type),
        favoriteFlag: favoriteFlag === true,
      });
      return done(rowOf(conversation));
    }),
    'GET /api/a2a-data/history': signedIn((call, { userid }) => {
      // The cursor is a page number. A missing one, 0 or a text that is no number all mean page 1.
      const page = Math.max(1, Number(call.query.get('cursor')) || 1);
      const limit = Number(call.query.get('limit')) || 20;
      // The history is either the favourites or the rest, never both: without favoriteFlag=1 the
      // favourites are left out.
      const favorite = call.query.get('favoriteFlag') === '1';
      const all = listed(userid, call).filter(({ favoriteFlag }) => favoriteFlag === favorite);
      const data = all.slice((page - 1) * limit, page * limit).map(rowOf);
      // nextCursor is there only while rows remain. With 45 rows and a limit of 20, pages 1 and 2
      // name 2 and 3, and page 3 names none.
      return { ...done(data), ...(all.length > page * limit && { nextCursor: String(page + 1) }) };
    }),
    'GET /api/a2a-data/tasks': signedIn((call) =>
      (conversations.get(call.query.get('contextId') ?? '')?.tasks ?? []).map(
        ({ taskId, contextId, createDate }) => ({ taskId, contextId, createDate }),
      ),
    ),
    'POST /api/a2a-data/tasks': signedIn((call, { userid }) => {
      const { mappings } = fieldsOf(call) as { mappings?: TaskEntry[] };
      for (const { taskId, contextId, question } of mappings ?? []) {
        const conversation = conversationOf(contextId, userid);
        conversation.updateTimeMills = Date.now();
        // A task that is sent again is not added twice, though the conversation still moves up in
        // the history.
        if (!conversation.tasks.some((task) => task.taskId === taskId))
          conversation.tasks.push({ taskId, contextId, question, createDate: dateText() });
      }
      return done();
    }),
    'GET /api/v1/points/balance/type-summary': signedIn(() => ({
      ...done({ totalBalance: 5000 }),
      success: true,
    })),
  },
  reset() {
    conversations.clear();
    lastId = 0;
  },
};
