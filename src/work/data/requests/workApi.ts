import { newId } from '~/app/base/records/dataHelpers';
import { recordOf } from '~/app/base/records/read';
import { joinSignals } from '~/app/net/joinSignals';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { translate } from '~/i18n/translate';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { flag, foreign, listOfAll, type Reader, recordReader, text } from '../records/recordReader';
import {
  type LedgerAction,
  type MessageFile,
  type MessagePage,
  navigationPageOf,
  type ProjectMember,
  readActivity,
  readChatState,
  readDeliverable,
  readGroupChat,
  readLedger,
  readMember,
  readMessagePage,
  readPendingAction,
  readProject,
  readReferencePage,
  readTask,
  timedPageOf,
} from '../records/WorkRecords';
import { MESSAGE_PAGE_SIZE } from '../records/workPages';
import { checkMessageFileCount } from '../scope/workInputRules';
import { workRequest, type WorkRequestOptions } from './workRequest';

/** What is no such record at all, an empty answer say, is handed on as it came. */
const readAs =
  <Reply>(read: Reader<Reply>) =>
  (reply: unknown): Reply =>
    read(reply) ?? (reply as Reply);

const get = <Reply>(path: string, read: Reader<Reply>, options?: WorkRequestOptions) =>
  workRequest('GET', path, options).then(readAs(read));
const post = (path: string, body?: unknown, signal?: AbortSignal) =>
  workRequest('POST', path, { body, signal });
/** For what somebody waits for: on a dead line the screen would stay locked for minutes. */
const write = (path: string, body?: unknown) => failWhenLate(post(path, body));

const project = (id: string) => `/projects/${encodeURIComponent(id)}`;
const chat = (id: string) => `/group-chats/${encodeURIComponent(id)}`;

interface FileFilter {
  group_chat_id?: string;
  category?: string;
  review_status?: string;
  limit?: number;
  before?: string;
}

interface SentMessage {
  text: string;
  files?: readonly MessageFile[];
  kind?: string;
  contentJson?: object;
  /** The same for a message that is sent again: the service keeps one of them. */
  clientMsgId?: string;
}

function send(groupChatId: string, message: SentMessage): Promise<unknown> {
  const { text, files = [], kind = 'text', contentJson, clientMsgId = newId() } = message;
  const fault = checkMessageFileCount(files);
  if (fault) return Promise.reject(new Error(fault));
  return write(`${chat(groupChatId)}/messages`, {
    content: { text, ...contentJson },
    kind,
    client_msg_id: clientMsgId,
    ...(files.length > 0 && { files }),
  });
}

interface MessagesOptions {
  pageNo?: number;
  /** The page that holds this message. */
  aroundMessageId?: string;
  signal?: AbortSignal;
}

async function messages(
  groupChatId: string,
  { pageNo = 1, aroundMessageId, signal }: MessagesOptions = {},
): Promise<MessagePage> {
  const query = { pageNo, pageSize: MESSAGE_PAGE_SIZE, around_message_id: aroundMessageId };
  const reply = await get(`${chat(groupChatId)}/messages`, readMessagePage, { query, signal });
  return Array.isArray(reply) || !reply ? reply : { ...reply, has_more: reply.has_more ?? reply.hasMore };
}

/** Without a project: everybody whom the user may work with. */
async function agents(projectId?: string): Promise<ProjectMember[]> {
  const reply = await get('/projects/agents', listOfAll(readMember), {
    query: { project_id: projectId, source: 'all' },
  });
  if (!Array.isArray(reply)) throw new Error('项目成员资料异常，请重试');
  return reply;
}

/** A language model at work: it takes its time. */
const POLISH_LIMIT_MS = 160_000;

/** What a project's experts are told, in better words. */
async function polishInstruction(
  projectName: string,
  instruction: string,
  signal?: AbortSignal,
): Promise<string> {
  const reply = await withTimeLimit(async (limit) => {
    const joined = joinSignals([limit, signal]);
    const body = { project_name: projectName, instruction };
    return post('/projects/instruction/polish', body, joined.signal).finally(joined.release);
  }, POLISH_LIMIT_MS);
  const { content } = recordOf(reply);
  if (typeof content !== 'string' || !content.trim()) throw new Error(translate('work.polishFailed'));
  return content;
}

/** The one client of the work service. */
export const workApi = {
  unread: (signal?: AbortSignal) => get('/work/unread', foreign, { signal }),
  readState: (id: string, signal?: AbortSignal) => get(`${chat(id)}/read-state`, readChatState, { signal }),
  markRead: (id: string, messageId: string, signal?: AbortSignal) =>
    post(`${chat(id)}/read`, { last_read_message_id: messageId }, signal),
  me: () => get('/auth/me', recordReader({ user_id: text })),
  tutorial: () => get('/user/tutorial', recordReader({ completed: flag })),
  completeTutorial: () => write('/user/tutorial', { completed: true }),

  projects: () => get('/projects', listOfAll(readProject)),
  search: (q: string, signal?: AbortSignal) =>
    get('/search', listOfAll(readProject), { query: { q, limit: 200 }, signal }),
  navigationProjects: (cursor: string) =>
    get('/work/navigation', navigationPageOf(readProject), {
      query: { cursor, limit: 20, group_chat_limit: 10 },
    }),
  navigationChats: (projectId: string, cursor: string) =>
    get(
      `/work/navigation/projects/${encodeURIComponent(projectId)}/group-chats`,
      navigationPageOf(readGroupChat),
      { query: { cursor, limit: 10 } },
    ),
  pinProject: (id: string) => write(`${project(id)}/pin`),
  unpinProject: (id: string) => write(`${project(id)}/unpin`),
  pinChat: (id: string) => write(`${chat(id)}/pin`),
  unpinChat: (id: string) => write(`${chat(id)}/unpin`),

  project: (id: string) => get(project(id), readProject),
  renameProject: (id: string, name: string) => write(`${project(id)}/rename`, { name }),
  deleteProject: (id: string) => write(`${project(id)}/delete`, {}),
  updateProjectSettings: (id: string, settings: { agents: string[] }) =>
    write(`${project(id)}/settings`, settings),
  projectSkills: (id: string) => get(`${project(id)}/skills`, foreign),
  skills: () => get('/skills', foreign),
  briefing: (projectId: string, force = false, signal?: AbortSignal) =>
    post(`${project(projectId)}/briefing`, { force }, signal),
  polishInstruction,
  createProject: (body: { name: string; agents: string[] }) =>
    write('/projects', body).then(readAs(readProject)),
  createDraft: async () => readProject(recordOf(await write('/projects/draft', { source: 'work' })).project),
  agents,

  ledger: (projectId: string, groupChatId?: string) =>
    get(`${project(projectId)}/ledger`, readLedger, { query: { group_chat_id: groupChatId } }),
  activities: (projectId: string, before?: string) =>
    get(`${project(projectId)}/activities`, timedPageOf(readActivity), { query: { before, limit: 30 } }),
  files: (projectId: string, filter?: FileFilter) =>
    get(`${project(projectId)}/files`, timedPageOf(readDeliverable), { query: { limit: 50, ...filter } }),
  pending: (projectId: string, groupChatId?: string) =>
    get(`${project(projectId)}/pending-actions`, recordReader({ items: listOfAll(readPendingAction) }), {
      query: { group_chat_id: groupChatId },
    }),

  task: (id: string) => get(`/tasks/${encodeURIComponent(id)}`, readTask),
  /** Where one can watch a run of a task. */
  processLink: (taskRunId: string) =>
    get(`/task-runs/${encodeURIComponent(taskRunId)}/process-link`, foreign),

  messages,
  answerLinkRefs: (groupChatId: string, pageNo = 1) =>
    get(`${chat(groupChatId)}/answer-link-refs`, readReferencePage, { query: { pageNo, pageSize: 20 } }),
  send,
  createChat: (projectId: string, name: string) =>
    write('/group-chats', { project_id: projectId, name }).then(readAs(readGroupChat)),
  /** Gives the chat a name that fits what is asked in it. */
  summarizeChat: (projectId: string, groupChatId: string, conversation: string) =>
    post('/group-chats/summary', { project_id: projectId, group_chat_id: groupChatId, conversation }),
  renameChat: (id: string, name: string) => write(`${chat(id)}/rename`, { name }),
  deleteChat: (id: string) => write(`${chat(id)}/delete`, {}),
  addMember: (projectId: string, body: { plan_id?: string; task_id?: string; agent_profile_id?: string }) =>
    write(`${project(projectId)}/members`, body),
  action: (body: LedgerAction) => write('/ledger-actions', body),
};

/** The line on which a project tells of its changes. It carries no other credentials than its address. */
export function openWorkSocket(projectId: string): WebSocket {
  const { protocol, host } = window.location;
  const session = resolveSessionId();
  const query = session && `?${new URLSearchParams({ 'zolt.sessionid': session })}`;
  const scheme = protocol === 'https:' ? 'wss:' : 'ws:';
  return new WebSocket(`${scheme}//${host}/cowork/api/v1/ws/${encodeURIComponent(projectId)}${query}`);
}
