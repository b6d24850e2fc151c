/*
 * Keeps the users' chat history in memory: the list entries, the task ids behind each conversation
 * and what was shared. `conversations`, `tasks` and `unwritten` are keyed by context id and
 * `shares` by share id, and the answers themselves are not held here. Routes that serve or add
 * task rows ask the conversation rights first, while renaming, marking and deleting compare the
 * owner in the entry. The exported functions let other modules file or share conversations, some
 * of them with answers that are written only on first opening.
 */
import {
  allowReading,
  claimConversation,
  mayReadConversation,
  resetConversationRights,
  shareTasks,
} from '../../agent/conversationRights';
import { titleOf } from '../../agent/titleOf';
import { beijingText } from '../../meetings/beijingClock';
import { Reply, signedIn, type Call, type Service } from '../../service';
import type { User } from '../../world';

interface TaskEntry {
  taskId: string;
  contextId: string;
  createDate: string;
}

interface Conversation {
  id: number;
  contextId: string;
  userId: string;
  title: string;
  businessCode: string;
  /** The chat mode that it began in. */
  type: string;
  favoriteFlag: boolean;
  createDate: string;
  updateTimeMills: number;
}

interface Share {
  contextId: string;
  title: string;
  taskIds: string[];
}

const DEFAULT_BUSINESS = '438';

/**
 * A context can have tasks without an entry here, as after `shareExample` or `fileUnwritten`; it
 * is then missing from every history list.
 */
const conversations = new Map<string, Conversation>();
/** The questions of each conversation, oldest first. */
const tasks = new Map<string, TaskEntry[]>();
const shares = new Map<string, Share>();
/** Conversations whose answers are written when somebody first opens them. */
const unwritten = new Map<string, (origin: string) => Promise<TaskEntry[]>>();
/**
 * Raised before use, so the first conversation gets 1. Deleting one does not free its number.
 */
let lastId = 0;

const done = (data: unknown = null) => ({ code: 200, message: 'success', data });
/**
 * Gives a plain body with the code in it, whereas `refuseStranger` also sets the status of the
 * reply.
 */
const refuse = (message: string) => ({ code: 400, message, data: null });
const refuseStranger = () => new Reply(403, { code: 403, message: 'The conversation is someone else’s.' });
const fieldsOf = (call: Call) => Object(call.body) as Record<string, unknown>;
/**
 * Numbers become text so that an id sent as 7 or as "7" compares equal. Null, objects and anything
 * else become an empty string, which callers treat as missing.
 */
const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');
const listOf = (value: unknown) => (Array.isArray(value) ? value.map(textOf) : []);

/** Latest first. */
const ownedBy = ({ userid }: User, { query }: Call) =>
  [...conversations.values()]
    .filter(({ userId, businessCode }) => {
      // A missing or empty code lets all of the user's conversations through.
      const asked = query.get('businessCode');
      return userId === userid && (!asked || businessCode === asked);
    })
    .sort((a, b) => b.updateTimeMills - a.updateTimeMills);

/**
 * A missing, zero or unreadable size becomes 20, and the page is at least 1. With 45 rows, page 3
 * of size 20 slices from 40 to 60 and holds the last five; a page past the end has an empty list.
 */
function pageOf<Row>(rows: Row[], number: unknown, size: unknown) {
  const pageNum = Math.max(1, Number(number) || 1);
  const pageSize = Number(size) || 20;
  const list = rows.slice((pageNum - 1) * pageSize, pageNum * pageSize);
  return { pageNum, pageSize, total: rows.length, pages: Math.ceil(rows.length / pageSize), list };
}

/** Changes one's own conversation, named by its number or its context. */
const changing = (change: (conversation: Conversation, fields: Record<string, unknown>) => void) =>
  signedIn((call, { userid }) => {
    const fields = fieldsOf(call);
    const conversation = [...conversations.values()].find(
      ({ id, contextId, userId }) =>
        userId === userid && (textOf(fields.id) === `${id}` || fields.contextId === contextId),
    );
    if (!conversation) return refuse('There is no such conversation.');
    // The stored object itself is changed, so nothing has to be put back into the map. Its update
    // time stays, and with it its place in the history.
    change(conversation, fields);
    return done(conversation);
  });

interface PastConversation {
  contextId: string;
  userId: string;
  title: string;
  favoriteFlag: boolean;
  taskIds: string[];
  minutesAgo: number;
}

/** Files a conversation as if its user had had it some time ago. */
export function filePastConversation({ taskIds, minutesAgo, ...conversation }: PastConversation): void {
  // `taskIds` and `minutesAgo` are taken out in the parameter list, so the spread below does not
  // carry them into the stored entry. `minutesAgo` only sets the update time: 90 puts it 5,400,000
  // ms back, which decides the place in the list.
  const { contextId, userId } = conversation;
  const createDate = beijingText();
  claimConversation(contextId, userId);
  tasks.set(
    contextId,
    taskIds.map((taskId) => ({ taskId, contextId, createDate })),
  );
  conversations.set(contextId, {
    ...conversation,
    id: ++lastId,
    businessCode: DEFAULT_BUSINESS,
    type: '',
    createDate,
    updateTimeMills: Date.now() - minutesAgo * 60_000,
  });
}

/** Lays out a conversation for others to open, as behind a link. */
export function shareExample(shareId: string, contextId: string, title: string, taskIds: string[]): void {
  // No list entry is made and nobody claims the context, so it appears in no history until a user
  // forks it. A second call with the same ids replaces the tasks and the share.
  const createDate = beijingText();
  tasks.set(
    contextId,
    taskIds.map((taskId) => ({ taskId, contextId, createDate })),
  );
  shares.set(shareId, { contextId, title, taskIds });
  shareTasks(taskIds);
  allowReading(contextId);
}

/** Examples that are written when somebody first opens them; they belong to the world, not to its state. */
const offers = new Map<string, (origin: string) => Promise<void>>();

export function offerExample(
  shareId: string,
  title: string,
  write: (origin: string) => Promise<string>,
): void {
  // `write` runs when the share route finds no share under this id. After a reset the shares are
  // gone but the offers remain, so the next visit writes the example again.
  offers.set(shareId, async (origin) =>
    shareExample(shareId, `context-${shareId}`, title, [await write(origin)]),
  );
}

/** A conversation that somebody has had already; `write` gives the tasks of its answers, oldest first. */
export function fileUnwritten(
  contextId: string,
  userId: string,
  createDate: string,
  write: (origin: string) => Promise<string[]>,
): void {
  // The context is claimed at once, while the answers wait until the task list is asked for.
  claimConversation(contextId, userId);
  // The rows carry the date given by the caller, not the moment of writing.
  unwritten.set(contextId, async (origin) =>
    (await write(origin)).map((taskId) => ({ taskId, contextId, createDate })),
  );
}

/**
 * A conversation that a scheduled task has begun for somebody. It stands in the user's list only once the user has gone
 * on in it. `write` gives the answer's task.
 */
export function fileRun(
  contextId: string,
  userId: string,
  createDate: string,
  write: (origin: string) => Promise<string>,
): void {
  fileUnwritten(contextId, userId, createDate, async (origin) => [await write(origin)]);
}

/** What was shared becomes the user's own; the answers stay one. */
const forkConversation = signedIn((call, { userid }) => {
  // The path names the conversation to copy from and `contextId` the new one; `shareId` decides
  // which tasks may come along.
  const { contextId, shareId } = fieldsOf(call);
  const [copy, share] = [textOf(contextId), shares.get(textOf(shareId))];
  // Keeps the order of the conversation and only the tasks that the share lists. An unknown share
  // leaves an empty list, and a conversation without tasks gives undefined.
  const rows = tasks.get(call.params.id)?.filter(({ taskId }) => share?.taskIds.includes(taskId));
  // The claim comes last, so a request that lacks one of the other parts does not take the context
  // id. The copied rows keep their task ids and change only the context.
  if (copy && share && rows && claimConversation(copy, userid)) {
    tasks.set(
      copy,
      rows.map((row) => ({ ...row, contextId: copy })),
    );
    conversations.set(copy, {
      id: ++lastId,
      contextId: copy,
      userId: userid,
      title: share.title,
      businessCode: DEFAULT_BUSINESS,
      type: '',
      favoriteFlag: false,
      createDate: beijingText(),
      updateTimeMills: Date.now(),
    });
  }
  return done({ id: copy || call.params.id });
});

export const service: Service = {
  routes: {
    'POST /api/a2a-data/context': signedIn((call, { userid }) => {
      const { contextId, title, businessCode, type, favoriteFlag } = fieldsOf(call);
      const key = textOf(contextId);
      if (!key) return refuse('contextId is missing');
      if (!claimConversation(key, userid)) return refuseStranger();
      // Posting a known context updates it: the number and creation date are kept, and `++lastId`
      // runs only for a new one. The other fields are replaced, so an omitted title becomes empty
      // and an omitted flag false.
      const known = conversations.get(key);
      const conversation = {
        id: known?.id ?? ++lastId,
        contextId: key,
        userId: userid,
        title: textOf(title),
        businessCode: textOf(businessCode) || DEFAULT_BUSINESS,
        type: textOf(type),
        favoriteFlag: favoriteFlag === true,
        createDate: known?.createDate ?? beijingText(),
        updateTimeMills: Date.now(),
      };
      conversations.set(key, conversation);
      return done(conversation);
    }),
    'POST /api/a2a-data/chat/rename': changing((conversation, { title }) => {
      conversation.title = textOf(title);
    }),
    'POST /api/a2a-data/chat/favorite': changing((conversation, { favoriteFlag }) => {
      conversation.favoriteFlag = favoriteFlag === true;
    }),
    'POST /api/a2a-data/chat/delete': signedIn((call, { userid }) => {
      const { idList, contextId } = fieldsOf(call);
      const [ids, contexts] = [listOf(idList), listOf(contextId)];
      // A Map may lose entries while it is being walked. Only the list entry goes; tasks and
      // shares stay, so a share made earlier is still found.
      for (const one of conversations.values())
        if (one.userId === userid && (ids.includes(`${one.id}`) || contexts.includes(one.contextId)))
          conversations.delete(one.contextId);
      return done();
    }),
    'GET /api/a2a-data/history': signedIn((call, user) => {
      // Without the value "1" the list holds only conversations that are not favourites, not all
      // of them.
      const favorite = call.query.get('favoriteFlag') === '1';
      const rows = ownedBy(user, call).filter(({ favoriteFlag }) => favoriteFlag === favorite);
      const page = pageOf(rows, call.query.get('cursor'), call.query.get('limit'));
      // The cursor is a page number. With 45 rows and a limit of 20, page 2 names "3" as the next
      // and page 3 leaves the field out, because spreading false adds nothing.
      return { ...done(page.list), ...(page.pageNum < page.pages && { nextCursor: `${page.pageNum + 1}` }) };
    }),
    'GET /api/a2a-data/history/search': signedIn((call, user) => {
      // An empty keyword is contained in every title and so finds everything.
      const keyword = (call.query.get('keyword') ?? '').trim().toLowerCase();
      const rows = ownedBy(user, call).filter(({ title }) => title.toLowerCase().includes(keyword));
      return done(pageOf(rows, call.query.get('pageNo'), call.query.get('pageSize')));
    }),
    // A bare list.
    'GET /api/a2a-data/tasks': signedIn(async ({ query, headers }, { userid }) => {
      const contextId = query.get('contextId') ?? '';
      if (!mayReadConversation(contextId, userid)) return refuseStranger();
      // Two requests may wait for the same answers. `delete` returns true only for the first to
      // finish, so the rows are added once. They go before tasks that were added meanwhile, which
      // keeps the oldest first. If writing fails, the entry stays and the next opening tries
      // again.
      const first = await unwritten.get(contextId)?.(`http://${headers.host}`);
      if (first && unwritten.delete(contextId))
        tasks.set(contextId, [...first, ...(tasks.get(contextId) ?? [])]);
      const rows = tasks.get(contextId) ?? [];
      return pageOf(rows, query.get('pageNo'), query.get('pageSize')).list;
    }),
    'POST /api/a2a-data/tasks': signedIn((call, { userid }) => {
      const { mappings = [] } = fieldsOf(call) as { mappings?: TaskEntry[] };
      // One refused context turns down the whole batch before a task is stored.
      if (!mappings.every(({ contextId }) => claimConversation(contextId, userid))) return refuseStranger();
      for (const { taskId, contextId } of mappings) {
        const known = tasks.get(contextId) ?? [];
        // A task that is already listed changes neither its date nor the place of the conversation
        // in the history.
        if (known.some((task) => task.taskId === taskId)) continue;
        tasks.set(contextId, [...known, { taskId, contextId, createDate: beijingText() }]);
        const conversation = conversations.get(contextId);
        if (conversation) conversation.updateTimeMills = Date.now();
      }
      return done();
    }),
    'POST /api/a2a-data/share/create': signedIn((call, { userid }) => {
      const { title, taskIds } = fieldsOf(call);
      const contextId = textOf(fieldsOf(call).contextId);
      if (!mayReadConversation(contextId, userid)) return refuseStranger();
      // The count grows with each new share, so two made in the same millisecond still get
      // different ids.
      const shareId = `Share-${shares.size + 1}-${Date.now().toString(36)}`;
      shares.set(shareId, { contextId, title: textOf(title), taskIds: listOf(taskIds) });
      shareTasks(listOf(taskIds));
      allowReading(contextId);
      return done(shareId);
    }),
    'GET /api/a2a-data/share': async ({ query, headers }) => {
      const shareId = query.get('shareId') ?? '';
      // The offer is written only while the share is missing; later visits find it in `shares`. No
      // sign-in is asked for here.
      if (!shares.has(shareId)) await offers.get(shareId)?.(`http://${headers.host}`);
      const share = shares.get(shareId);
      // The answers themselves are read from the agent, by the ids of their tasks.
      return share ? done({ ...share, qas: [] }) : refuse('There is no such share.');
    },
    'POST /api/trellin/repos/:id/fork': forkConversation,
    'POST /api/topic/summarize': signedIn((call) =>
      done({ title: titleOf(textOf(fieldsOf(call).conversation)) }),
    ),
    'GET /api/agents/:id/alert-url': signedIn(({ params, headers }) =>
      done({ url: `http://${headers.host}/api/agents/${params.id}/alerts` }),
    ),
  },
  reset() {
    // The counter can go back to 0 because the conversations that used its numbers are emptied
    // with it.
    conversations.clear();
    tasks.clear();
    shares.clear();
    unwritten.clear();
    resetConversationRights();
    lastId = 0;
  },
};
