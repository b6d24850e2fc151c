import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { requestGet } from '~/app/net/requestLayer';
import { ensureEnvelope, envelope } from './apiEnvelopes';
import type { QAItem } from '../conversation/QAItem';
import type { SharedQA } from './sampleConversation';

interface SharedConversation {
  title: string;
  /** Questions that the service sends with their answers; others are read by their task ids. */
  qas: SharedQA[];
  taskIds: string[];
}

/** The address may name the switch before or behind the "#". */
function isMockOpenShare(): boolean {
  const { search, hash } = window.location;
  const inHash = hash.includes('?') ? hash.slice(hash.indexOf('?')) : '';
  return [search, inHash].some((query) => new URLSearchParams(query).get('mockOpenShare') === '1');
}

const loadSample = () =>
  import(/* webpackChunkName: "sample-conversation" */ './sampleConversation').then(
    (m) => m.sampleConversation,
  );

/** Only the questions that their owner chose to share. */
export async function getSharedConversation({
  shareId,
}: {
  shareId: string;
}): Promise<ApiEnvelope<SharedConversation>> {
  if (isMockOpenShare()) {
    const { title, qas } = await loadSample();
    return envelope({ title, qas, taskIds: qas.map(({ taskId }) => taskId) });
  }
  const answer = await requestGet({ url: '/api/a2a-data/share', params: { shareId } });
  const reply = ensureEnvelope<Partial<SharedConversation>>(answer);
  const { title = '', qas = [], taskIds = [] } = reply.data ?? {};
  return { ...reply, ...(isSuccess(reply) && { code: 200 }), data: { title, qas, taskIds } };
}

/** The answers of the given tasks from the built-in sample, one list each; null when the service is to be asked. */
export async function getMockShareTasks(tasks: { id: string }[]): Promise<QAItem[][] | null> {
  if (!isMockOpenShare()) return null;
  const { qas } = await loadSample();
  return tasks.flatMap(({ id }) => {
    const position = qas.findIndex(({ taskId }) => taskId === id);
    if (position < 0) return [];
    const { contextId, ...shared } = qas[position];
    const item: QAItem = {
      ...shared,
      index: id,
      questionIndex: position + 1,
      chatId: contextId,
      createTime: Date.now(),
      init: true,
      loading: false,
      isSaved: true,
    };
    return [[item]];
  });
}
