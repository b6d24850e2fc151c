import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { recordsOf } from '~/app/base/records/read';
import { ServiceError } from '~/app/net/callService';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import type { ContextTaskRef, ConversationInfo } from '../store/A2AState';
import { ensureEnvelope, envelope, failedEnvelope, summaryEnvelope } from './apiEnvelopes';
import { pathSegment } from './pathSegment';

/** Conversations as the service keeps them: their names, tasks and shares. Failed requests reject. */

const post = (url: string, params: object, signal?: AbortSignal) =>
  requestOther<unknown>({ url, method: 'POST', params, signal });

interface NewChatContext {
  contextId?: string;
  title?: string;
  businessCode?: number | string;
  userId?: string;
  type?: number | string;
  favoriteFlag?: boolean;
}

export async function createChatContext(
  { contextId = '', title = '', businessCode = '', userId = '', type = '', ...more }: NewChatContext = {},
  signal?: AbortSignal,
): Promise<ApiEnvelope<{ id: number | string }>> {
  const record = { contextId, title, businessCode, userId, type, ...more };
  return ensureEnvelope(await post('/api/a2a-data/context', record, signal));
}

export const renameChat = async ({
  title = '',
  contextId = '',
  ...more
}: {
  id?: number | string;
  title?: string;
  contextId?: string;
}): Promise<ApiEnvelope> =>
  ensureEnvelope(await post('/api/a2a-data/chat/rename', { title, contextId, ...more }));

export const favoriteChat = async ({
  id = 0,
  favoriteFlag = false,
}: {
  id?: number | string;
  favoriteFlag?: boolean;
}): Promise<ApiEnvelope> => ensureEnvelope(await post('/api/a2a-data/chat/favorite', { id, favoriteFlag }));

type RecordIds = (number | string)[];

/** Takes the record ids alone, too. */
export async function deleteChats(
  chats: RecordIds | { idList: RecordIds; contextId?: string[] },
): Promise<ApiEnvelope> {
  const { idList, contextId = [] } = Array.isArray(chats) ? { idList: chats } : chats;
  return ensureEnvelope(await post('/api/a2a-data/chat/delete', { idList, contextId }));
}

export interface ChatHistoryPage {
  list: ConversationInfo[];
  nextCursor?: number | string | null;
  hasNextPage: boolean;
}

interface HistoryQuery {
  businessCode?: number | string;
  favoriteFlag?: boolean;
  /** The first page, then the `nextCursor` of the page before. */
  pageNo?: number | string;
  pageSize?: number;
}

export async function listChatHistory({
  businessCode = '',
  favoriteFlag,
  pageNo,
  pageSize,
}: HistoryQuery = {}): Promise<ApiEnvelope<ChatHistoryPage>> {
  const answer = await requestGet<{ data?: ConversationInfo[]; nextCursor?: number | string | null } | null>({
    url: '/api/a2a-data/history',
    params: {
      businessCode,
      favoriteFlag: Number(!!favoriteFlag),
      cursor: pageNo || 1,
      limit: pageSize || 20,
    },
  });
  const nextCursor = answer?.nextCursor;
  return (
    failedEnvelope(answer) ??
    envelope({
      list: recordsOf(answer?.data),
      nextCursor,
      hasNextPage: (nextCursor ?? '') !== '',
    })
  );
}

interface SearchQuery {
  keyword?: string;
  businessCode?: number | string;
  pageNo?: number;
  pageSize?: number;
}

interface SearchPage {
  pageNum: number;
  pageSize: number;
  total: number;
  pages: number;
  list: ConversationInfo[];
}

export async function searchChatHistory({
  keyword = '',
  businessCode = '',
  pageNo = 1,
  pageSize = 20,
}: SearchQuery = {}): Promise<ApiEnvelope<SearchPage>> {
  const answer = await requestGet({
    url: '/api/a2a-data/history/search',
    params: { keyword, businessCode, pageNo, pageSize },
  });
  return ensureEnvelope(answer, { pageNum: pageNo, pageSize, total: 0, pages: 0, list: [] });
}

interface TasksQuery {
  contextId: string;
  businessCode?: number | string;
  pageNo?: number;
  pageSize?: number;
  /** Names the client whose conversation an advisor reads. */
  clientUserId?: number | string;
}

export async function listContextTasks({
  clientUserId,
  ...query
}: TasksQuery): Promise<ApiEnvelope<ContextTaskRef[]>> {
  const client = Number(clientUserId || Number.NaN);
  const answer = await withTimeLimit((signal) =>
    requestGet<ContextTaskRef[]>({
      url: '/api/a2a-data/tasks',
      params: { ...query, ...(Number.isFinite(client) && { clientUserId: client }) },
      signal,
    }),
  );
  return failedEnvelope(answer) ?? envelope(recordsOf(answer));
}

/** Files a task under its conversation, before the question is sent. */
export interface TaskMapping {
  contextId: string;
  taskId: string;
  /** The chat mode. */
  taskType: number;
  businessCode: number | string;
  source: 'pelmo';
  question: string;
}

/** Rejects what the service refuses, too: a question that isn't filed would be missing from its conversation. */
export async function saveTaskMappings(
  record: { businessCode?: number; mappings: TaskMapping[] },
  signal?: AbortSignal,
): Promise<void> {
  const answer = await requestOther<unknown>({
    url: '/api/a2a-data/tasks',
    method: 'POST',
    params: record,
    signal,
    // With an invalid session nothing was filed.
    retryOnSessionError: true,
  });
  const reply = failedEnvelope(answer);
  if (reply) throw new ServiceError(reply.code ?? 'refused', { reply });
}

/** A title for a conversation, made from its first question and answer. */
export async function summarizeTopic({
  question,
  answer,
  contextId,
}: {
  question?: string;
  answer?: string;
  contextId: string;
}) {
  const conversation = [question, answer].filter(Boolean).join('\n\n');
  return summaryEnvelope(await post('/api/topic/summarize', { conversation, threadId: contextId }));
}

interface NewShare {
  title?: string;
  taskIds?: string[];
  businessCode?: number | string;
  contextId?: string;
}

/** `data` is the id of the share. */
export const createShare = async ({
  title = '',
  taskIds = [],
  businessCode = DEFAULT_BUSINESS_CODE,
  contextId = '',
}: NewShare): Promise<ApiEnvelope<string>> =>
  ensureEnvelope(
    await withTimeLimit((signal) =>
      post('/api/a2a-data/share/create', { title, taskIds, businessCode, contextId }, signal),
    ),
  );

export const getShare = async (params: {
  shareId: string;
  businessCode?: number | string;
}): Promise<ApiEnvelope<{ contextId?: string }>> =>
  ensureEnvelope(await withTimeLimit((signal) => requestGet({ url: '/api/a2a-data/share', params, signal })));

/** Copies the files of a shared conversation into one's own. */
export function forkSharedRepo({
  shareId,
  contextId,
  sourceContextId,
}: {
  shareId: string;
  contextId: string;
  sourceContextId?: string;
}): Promise<ApiEnvelope> {
  return requestOther({
    url: `/api/trellin/repos/${pathSegment(sourceContextId || contextId)}/fork`,
    method: 'POST',
    params: { shareId, ...(sourceContextId && { contextId }) },
  });
}
